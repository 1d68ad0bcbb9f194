#include "engine/ui/Button.h"

#include "engine/scene/SceneObject.h"

constexpr float PressSeconds = 0.06f, ReleaseSeconds = 0.12f;

void Button::OnPress(glm::vec2) {
    _isPressed = true;
    if (_settings.pressedScale == 1) return;
    if (!_yielding) _restScale = Object().Scale() / _factor;
    ScaleTo(_settings.pressedScale, PressSeconds);
}

void Button::OnRelease() {
    _isPressed = false;
    if (_factor != 1 || _yielding) ScaleTo(1, ReleaseSeconds);
}

void Button::OnDisable() {
    _yielding.Kill();
    if (_factor != 1) Object().SetScale(_restScale);
    _factor = 1;
    _isPressed = false;
}

void Button::ScaleTo(float factor, float seconds) {
    _yielding.Kill();
    _yielding = Tween::To([this] { return _factor; },
                          [this](float value) {
                              _factor = value;
                              Object().SetScale(_restScale * value);
                          },
                          factor, seconds)
                    .Unscaled()
                    .LinkTo(*this);
}
