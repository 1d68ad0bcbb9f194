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

void SegmentRemainingLabel::Show(const std::optional<PieceLook::Count>& count) {
    const bool isFirst = std::exchange(_isNew, false);
    const bool wasShown = Object().IsSwitchedOn();
    Object().SetActive(count.has_value());
    if (!count) return;

    _settings.plate->SetSprite(count->plate);
    _settings.rim->SetSprite(count->rim);
    _settings.rim->SetTint(count->rimTint);
    _settings.digits->SetTint(count->digits);
    const std::string text = std::to_string(count->number);
    const bool hasChanged = text != _settings.digits->Text();
    _settings.digits->SetText(text);
    if (isFirst)
        Object().SetScale(count->scale);
    else if (!wasShown)
        Appear(count->scale);
    else if (hasChanged)
        Swell(count->scale);
    else if (!_scaling)
        Object().SetScale(count->scale);
}

void SegmentRemainingLabel::Appear(float scale) {
    _scaling.Kill();
    Object().SetScale(0.0f);
    _scaling = ScaleTo(Object(), glm::vec2(scale), AppearSeconds).SetDelay(AppearDelay);
}

void SegmentRemainingLabel::Swell(float from) {
    _scaling.Kill();
    _scaling = Sequence::Create()
                   .Append(ScaleTo(Object(), glm::vec2(from * SwollenScale), SwellSeconds))
                   .Append(ScaleTo(Object(), glm::vec2(from), SettleSeconds).SetEase(Ease::InOutSine))
                   .LinkTo(*this);
}
