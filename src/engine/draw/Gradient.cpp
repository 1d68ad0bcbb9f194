/*
 * Mixes the two colour keys around a time, holding the first and last colour outside them; keys
 * must be in ascending time.
 */
#include "engine/draw/Gradient.h"

#include <algorithm>

Gradient Gradient::FadeOut(float from) {
    return std::vector<Key>{{from, White}, {1, WithAlpha(White, 0)}};
}

Color Gradient::At(float time) const {
    if (_keys.empty()) return White;
    const auto next =
        std::find_if(_keys.begin(), _keys.end(), [time](const Key& key) { return key.time > time; });
    if (next == _keys.begin()) return next->color;
    const Key& before = *(next - 1);
    if (next == _keys.end()) return before.color;
    // FadeOut(0.6) at 0.8 gives 0.2 / 0.4, so half of the way to transparent.
    return Mix(before.color, next->color, (time - before.time) / (next->time - before.time));
}
