/*
 * Evaluates a curve by finding the two keys around a time and blending their values as a cubic
 * Bezier, whose parameter must first be searched for if the segment is weighted.
 */
#include "engine/core/AnimationCurve.h"

#include <algorithm>

static float Bezier(float a, float b, float c, float d, float t) {
    const float s = 1 - t;
    return s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d;
}

// Solves a weighted segment for its parameter at a given time; weights up to 1 keep time monotonic.
static float FindTime(float outWeight, float inWeight, float time) {
    float low = 0, high = 1;
    // Each pass halves the range, so 24 of them leave about 6e-8, the precision of a float near 1.
    for (int i = 0; i < 24; ++i) {
        const float middle = (low + high) / 2;
        (Bezier(0, outWeight, 1 - inWeight, 1, middle) < time ? low : high) = middle;
    }
    return (low + high) / 2;
}

float AnimationCurve::At(float time) const {
    if (_keys.empty()) return 0;
    if (time <= _keys.front().time) return _keys.front().value;
    if (time >= _keys.back().time) return _keys.back().value;
    // The checks above guarantee a key on both sides. A time exactly on a key begins that key's
    // segment, so the length is above zero even if keys share a time.
    const auto right = std::upper_bound(_keys.begin(), _keys.end(), time,
                                        [](float wanted, const Key& key) { return wanted < key.time; });
    const Key &from = right[-1], &to = *right;
    const float length = to.time - from.time;
    const float share = (time - from.time) / length;
    // With both weights at a third, time equals the parameter and needs no search.
    const bool isPlain = from.outWeight == PlainWeight && to.inWeight == PlainWeight;
    return Bezier(from.value, from.value + from.outTangent * from.outWeight * length,
                  to.value - to.inTangent * to.inWeight * length, to.value,
                  isPlain ? share : FindTime(from.outWeight, to.inWeight, share));
}
