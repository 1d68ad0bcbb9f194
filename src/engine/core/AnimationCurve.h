#pragma once

#include <vector>

// A value over time, drawn by keys. Between two keys runs a cubic through both with the given slopes (value
// per unit of time); a weight sets how far a slope reaches into the segment. Outside its keys a curve holds
// still.
class AnimationCurve {
public:
    struct Key {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0;
        // Shares of the segment's length; a side without one has the plain cubic's.
        float inWeight = PlainWeight, outWeight = PlainWeight;
    };
    static constexpr float PlainWeight = 1.0f / 3;

    AnimationCurve() = default;
    AnimationCurve(std::vector<Key> keys) : _keys(std::move(keys)) {}

    static AnimationCurve Linear() { return {{{0, 0, 1, 1}, {1, 1, 1, 1}}}; }
    static AnimationCurve EaseInOut() { return {{{0, 0, 0, 0}, {1, 1, 0, 0}}}; }

    float At(float time) const;
    // The time of the last key.
    float Length() const { return _keys.empty() ? 0 : _keys.back().time; }
    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;
};
