/*
 * Captures the initial transform and opacity of an object and applies animation values on top of
 * them. Since the setters and tweens compute from this captured state and not from the current
 * one, repeated calls don't add up. Each of them does nothing, or returns an empty tween, if the
 * piece it needs is missing.
 */
#include "ui-framework/animation/AnimatedPart.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/UITweens.h"

AnimatedPart::AnimatedPart(const Ref<SceneObject>& of) : object(of) {
    // An empty reference leaves the defaults in place, and the part converts to false.
    if (!object) return;
    rect = object->Find<UIRect>();
    group = object->Find<OpacityGroup>();
    scale = object->Scale();
    rotation = object->Rotation();
    if (rect) position = rect->Position();
    if (group) opacity = group->Opacity();
}

void AnimatedPart::SetScale(glm::vec2 factor) const {
    // With a captured scale of 2, a factor of 0.5 gives 1, however often it is set.
    if (object) object->SetScale(scale * factor);
}

void AnimatedPart::SetOffset(glm::vec2 offset) const {
    if (rect) rect->SetPosition(position + offset);
}

void AnimatedPart::SetTurn(float degrees) const {
    if (object) object->SetRotation(rotation + degrees);
}

void AnimatedPart::SetOpacity(float value) const {
    if (group) group->SetOpacity(value);
}

void AnimatedPart::Reset() const {
    SetScale(1);
    SetOffset({0, 0});
    SetTurn(0);
    // Opacity is absolute, so the captured value is passed here instead of a neutral one.
    SetOpacity(opacity);
}

Tween AnimatedPart::ScaleTo(glm::vec2 factor, float seconds) const {
    return object ? ::ScaleTo(*object, scale * factor, seconds) : Tween();
}

Tween AnimatedPart::OffsetTo(glm::vec2 offset, float seconds) const {
    return rect ? ::MoveTo(*rect, position + offset, seconds) : Tween();
}

Tween AnimatedPart::TurnTo(float degrees, float seconds) const {
    return object ? ::RotateTo(*object, rotation + degrees, seconds) : Tween();
}

Tween AnimatedPart::FadeTo(float value, float seconds) const {
    return group ? ::FadeTo(*group, value, seconds).SetEase(Ease::Linear) : Tween();
}

Tween Progress(float seconds, std::function<void(float)> set) {
    return Tween::Between(0, 1, seconds, std::move(set)).SetEase(Ease::Linear);
}

glm::vec2 WayOf(SlideDirection direction) {
    switch (direction) {
        case SlideDirection::Left:
            return {-1, 0};
        case SlideDirection::Right:
            return {1, 0};
        case SlideDirection::Up:
            return {0, 1};
        case SlideDirection::Down:
            return {0, -1};
    }
    // Reached only by a value outside the enum, which then gives no movement.
    return {0, 0};
}
