/*
 * Keeps the number on a segment in step with its look, and animates the label's scale. Show stores
 * the resting scale and then either sets it directly or leaves it to Appear. Appear and Swell
 * share one tween handle, so each kills the running tween before it starts its own.
 */
#include "board-views/pieces/SegmentRemainingLabel.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"

#include <string>
#include <utility>

constexpr float SwollenScale = 1.12f;
constexpr float SwellSeconds = 0.07f, SettleSeconds = 0.16f;
constexpr float AppearDelay = 0.14f, AppearSeconds = 0.18f;  // while the lock in front of it vanishes

void SegmentRemainingLabel::Show(const std::optional<PieceLook::Count>& count, glm::vec2 cell) {
    // Cleared even when there is no count, so a label that starts hidden still scales up at its
    // first number.
    const bool isNew = std::exchange(_isNew, false);
    const bool wasShown = Object().IsSwitchedOn();
    Object().SetActive(count.has_value());
    if (!count) return;

    _settings.plate->SetSprite(count->plate);
    _settings.rim->SetSprite(count->rim);
    _settings.rim->SetTint(count->rimTint);
    _settings.digits->SetTint(count->digits);
    _settings.digits->SetText(std::to_string(count->number));
    _scale = glm::vec2(count->scale);
    Object().SetPosition(cell + count->place);
    const bool hasMoved = std::exchange(_place, count->place) != count->place;
    if (!isNew && (!wasShown || hasMoved))
        Appear();
    else if (!_scaling)
        Object().SetScale(_scale);
}

void SegmentRemainingLabel::Appear() {
    _scaling.Kill();
    // The tween waits for AppearDelay, and until then the label must not be seen at full size.
    Object().SetScale(0.0f);
    _scaling = ScaleTo(Object(), _scale, AppearSeconds).SetDelay(AppearDelay);
}

void SegmentRemainingLabel::Swell() {
    _scaling.Kill();
    _scaling = Sequence::Create()
                   .Append(ScaleTo(Object(), SwollenScale * _scale, SwellSeconds))
                   .Append(ScaleTo(Object(), _scale, SettleSeconds).SetEase(Ease::InOutSine))
                   .LinkTo(*this);
}
