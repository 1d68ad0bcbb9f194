/*
 * Runs a punch, a pulse and a highlight as separate tweens around the scale and tint captured in
 * OnCreate. A press pauses the pulse, which goes on once the button is released and the punch has
 * ended, whichever comes last. Disabling stops all three and restores the captured values.
 */
#include "ui-framework/animation/UIAnimButton.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UITweens.h"
#include "ui-framework/animation/AnimatedPart.h"

void UIAnimButton::OnCreate() {
    _scale = Object().Scale();
    if (_settings.highlight.target) _color = _settings.highlight.target->Tint();
    if (auto* button = Object().Find<Button>()) button->SetPressedScale(1);
}

void UIAnimButton::OnEnable() {
    if (_settings.usePulse) StartPulse();
}

void UIAnimButton::StartPulse() {
    // While pressed, the punch owns the scale. The pulse is started later by GoOnPulsing.
    if (_isPressed) return;
    _pulsing.Kill();
    // The tween covers half a pulse and swings back for the other half. By default, it grows to
    // 1.1 in 0.3 seconds and shrinks again in 0.3.
    _pulsing = Progress(_settings.pulse.seconds / 2,
                        [this](float way) { Object().SetScale(_scale * _settings.pulse.curve.At(way / 2)); })
                   .SetLoops(Tween::Endless, Tween::Loop::Swing)
                   .Unscaled()
                   .LinkTo(*this);
}

void UIAnimButton::SetPulseEnabled(bool isEnabled) {
    _settings.usePulse = isEnabled;
    if (isEnabled && Object().IsActive()) return StartPulse();
    _pulsing.Kill();
    // A stopped pulse leaves the scale wherever it was, so it is put back.
    Object().SetScale(_scale);
}

void UIAnimButton::OnPress(glm::vec2) {
    if (!_settings.usePress || !IsActive()) return;
    _isPressed = true;
    _pulsing.Pause();
    // On quick taps, the scale hasn't recovered from the previous punch yet.
    if (_punching)
        Object().SetScale(_punchedScale);
    else
        _punchedScale = Object().Scale();
    _punching.Kill();
    const auto& [punch, seconds, vibrato, elasticity] = _settings.press;
    _punching = Tween::Punch([this] { return Object().Scale(); },
                             [this](glm::vec2 scale) { Object().SetScale(scale); }, punch, seconds, vibrato,
                             elasticity)
                    .Unscaled()
                    .LinkTo(*this)
                    .OnComplete([this] {
                        // If the button is still held, OnRelease continues the pulse instead.
                        if (!_isPressed) GoOnPulsing();
                    });
}

void UIAnimButton::OnRelease() {
    // Clearing the flag by exchange makes a release without a counted press do nothing. During a
    // punch, its completion continues the pulse.
    if (std::exchange(_isPressed, false) && !_punching) GoOnPulsing();
}

void UIAnimButton::GoOnPulsing() {
    if (!_settings.usePulse) return;
    // A paused pulse continues where it stopped. Without one, for example if it was enabled during
    // the press, a new one starts.
    if (_pulsing)
        _pulsing.Resume();
    else
        StartPulse();
}

void UIAnimButton::OnEnter() {
    // No highlight starts during a press, but OnExit may always end one.
    if (_settings.useHighlight && !_isPressed) SetHighlighted(true);
}

void UIAnimButton::OnExit() {
    if (_settings.useHighlight) SetHighlighted(false);
}

void UIAnimButton::SetHighlighted(bool isHighlighted) {
    // Repeated calls with the same state leave the running transition alone.
    if (std::exchange(_isHighlighted, isHighlighted) == isHighlighted) return;
    _lighting.Kill();
    const Highlight& light = _settings.highlight;
    const Sequence lighting = Sequence::Create();
    if (light.usesColor && light.target)
        lighting.Insert(
            0,
            TintTo(*light.target, isHighlighted ? light.color : _color, light.seconds).SetEase(light.ease));
    // Both directions are computed from the captured scale, so an interrupted transition doesn't
    // shift the size it returns to.
    if (light.usesScale)
        lighting.Insert(0, ScaleTo(Object(), isHighlighted ? _scale * light.scale : _scale, light.seconds)
                               .SetEase(light.ease));
    _lighting = lighting.Unscaled().LinkTo(*this);
}

void UIAnimButton::OnDisable() {
    for (const Tween& running : {_punching, _pulsing, _lighting}) running.Kill();
    // Cleared so that a late release does nothing and the next enter highlights again.
    _isPressed = _isHighlighted = false;
    Object().SetScale(_scale);
    if (_settings.highlight.target) _settings.highlight.target->SetTint(_color);
}
