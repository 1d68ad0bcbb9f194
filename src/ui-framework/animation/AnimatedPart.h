#pragma once

#include "engine/core/Tween.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

class OpacityGroup;
class SceneObject;
class UIRect;

// A part of a screen to animate, with its initial transform and opacity. Without a UIRect it doesn't move,
// without an OpacityGroup it doesn't fade.
struct AnimatedPart {
    AnimatedPart() = default;
    explicit AnimatedPart(const Ref<SceneObject>& object);

    explicit operator bool() const { return bool(object); }

    // Relative to the initial state, except for the opacity, which is absolute.
    void SetScale(glm::vec2 factor) const;
    void SetScale(float factor) const { SetScale(glm::vec2(factor)); }
    void SetOffset(glm::vec2 offset) const;
    void SetTurn(float degrees) const;
    void SetOpacity(float value) const;
    void Reset() const;

    // The tweens start from the state at their start time. Fades are linear.
    Tween ScaleTo(glm::vec2 factor, float seconds) const;
    Tween ScaleTo(float factor, float seconds) const { return ScaleTo(glm::vec2(factor), seconds); }
    Tween OffsetTo(glm::vec2 offset, float seconds) const;
    Tween TurnTo(float degrees, float seconds) const;
    Tween FadeTo(float value, float seconds) const;

    Ref<SceneObject> object;
    Ref<UIRect> rect;
    Ref<OpacityGroup> group;
    glm::vec2 scale{1}, position{0};
    float rotation = 0, opacity = 1;
};

// A linear tween from 0 to 1, for custom animations.
Tween Progress(float seconds, std::function<void(float)> set);

enum class SlideDirection { Left, Right, Up, Down };
glm::vec2 WayOf(SlideDirection direction);
