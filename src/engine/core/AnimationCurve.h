#pragma once

#include <vector>

// A keyframed value: cubic segments with tangents in value per unit of time. Clamped to the first and last
// key outside their range.
class AnimationCurve {
public:
    struct Key {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0;
        // How far the tangents reach, as shares of the segment's length. PlainWeight is an unweighted cubic.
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
