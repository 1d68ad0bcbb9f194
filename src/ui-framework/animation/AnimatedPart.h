#pragma once

#include "engine/core/Tween.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

class OpacityGroup;
class SceneObject;
class UIRect;

// A part of a screen that is to be animated, with how it stood at first. What it lacks stays still: without a
// rectangle it doesn't move, without an opacity group it doesn't fade.
struct AnimatedPart {
    AnimatedPart() = default;
    explicit AnimatedPart(const Ref<SceneObject>& object);

    explicit operator bool() const { return bool(object); }

    // Compared with how it stood at first; the opacity is meant as it is.
    void SetScale(glm::vec2 factor) const;
    void SetScale(float factor) const { SetScale(glm::vec2(factor)); }
    void SetOffset(glm::vec2 offset) const;
    void SetTurn(float degrees) const;
    void SetOpacity(float value) const;
    void Reset() const;

    // From how it stands when their time comes. Fades are even.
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

// From 0 to 1 at an even pace, for what no single tween can do.
Tween Progress(float seconds, std::function<void(float)> set);

enum class SlideDirection { Left, Right, Up, Down };
glm::vec2 WayOf(SlideDirection direction);
