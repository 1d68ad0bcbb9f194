#include "board-views/pieces/SegmentRemainingLabel.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/SceneObject.h"

#include <string>

constexpr float SwollenScale = 1.12f;
constexpr float SwellSeconds = 0.07f, SettleSeconds = 0.16f;

void SegmentRemainingLabel::Show(const std::optional<PieceLook::Count>& count) {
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
    if (hasChanged && wasShown && Object().IsActive())
        Swell(count->scale);
    else if (!_swelling)
        Object().SetScale(count->scale);
}

void SegmentRemainingLabel::Swell(float from) {
    _swelling.Kill();
    const auto scaleTo = [&object = Object()](float scale, float seconds) {
        return Tween::To([&object] { return object.Scale(); },
                         [&object](glm::vec2 value) { object.SetScale(value); }, glm::vec2(scale), seconds);
    };
    _swelling = Sequence::Create()
                    .Append(scaleTo(from * SwollenScale, SwellSeconds))
                    .Append(scaleTo(from, SettleSeconds).SetEase(Ease::InOutSine))
                    .LinkTo(*this);
}
