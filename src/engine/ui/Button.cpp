/*
 * Turns press, release and click calls into OnClicked and a shrinking animation. The press decides
 * whether the click counts, and the animation moves _factor, a multiple of the scale the object
 * has at rest.
 */
#include "engine/ui/Button.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"

constexpr float PressSeconds = 0.08f, ReleaseSeconds = 0.14f;

void Button::Rest() {
    _appearedAt = Clock::Get().UnscaledTime();
}

void Button::OnPress(glm::vec2) {
    _isResting = Clock::Get().UnscaledTime() < _appearedAt + _settings.restSeconds;
    if (_isResting) return;
    _isPressed = true;
    if (_settings.pressedScale == 1) return;
    // With no tween running, dividing by the factor gives back the full size: 1.84 / 0.92 = 2.
    // During a tween the stored value is kept, so quick presses don't add up.
    if (!_scaling) _restScale = Object().Scale() / _factor;
    ScaleTo(_settings.pressedScale, PressSeconds, Ease::OutQuad);
}

void Button::OnRelease() {
    _isPressed = false;
    if (_factor != 1 || _scaling) ScaleTo(1, ReleaseSeconds, Ease::OutBack);
}

void Button::OnClick() {
    if (!_isResting) OnClicked();
}

void Button::OnDisable() {
    _scaling.Kill();
    if (_factor != 1) Object().SetScale(_restScale);
    _factor = 1;
    _isPressed = false;
}

void Button::ScaleTo(float factor, float seconds, Ease ease) {
    _scaling.Kill();
    _scaling = Tween::To([this] { return _factor; },
                         [this](float value) {
                             _factor = value;
                             Object().SetScale(_restScale * value);
                         },
                         factor, seconds)
                   .SetEase(ease)
                   .Unscaled()
                   .LinkTo(*this);
}
