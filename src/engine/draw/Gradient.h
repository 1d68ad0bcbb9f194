#pragma once

#include "engine/draw/Color.h"

#include <vector>

// A colour ramp over a normalised time from 0 to 1.
class Gradient {
public:
    struct Key {
        float time;
        Color color;
    };

    Gradient(Color color = White) : _keys{{0, color}} {}
    Gradient(std::vector<Key> keys) : _keys(std::move(keys)) {}

    // White that is opaque until `from` and then fades out.
    static Gradient FadeOut(float from = 0.6f);

    Color At(float time) const;

private:
    std::vector<Key> _keys;
};
