#include "ui-framework/effects/UIShaderFX.h"

#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIGraphic.h"

#include <algorithm>

static float& Overlay(GraphicEffects& of) {
    return of.overlay.a;
}
static float& Outline(GraphicEffects& of) {
    return of.outline.a;
}
static float& Sweep(GraphicEffects& of) {
    return of.sweep;
}
static float& Saturation(GraphicEffects& of) {
    return of.saturation;
}
static float& Dissolve(GraphicEffects& of) {
    return of.dissolve;
}
static float& Fill(GraphicEffects& of) {
    return of.shown;
}
static float& PulseOf(GraphicEffects& of) {
    return of.pulse;
}

void UIShaderFX::OnEnable() {
    if (!_picture)
        if (auto* picture = Object().Find<UIGraphic>()) _picture = *picture;
}

void UIShaderFX::Set(Part part, float value) const {
    GraphicEffects effects = _picture->GetEffects();
    part(effects) = value;
    _picture->SetEffects(effects);
}

Tween UIShaderFX::To(Part part, float value, float seconds, Ease ease) const {
    return Tween::To(
               [this, part] {
                   GraphicEffects effects = _picture->GetEffects();
                   return part(effects);
               },
               [this, part](float now) { Set(part, now); }, value, seconds)
        .SetEase(std::move(ease))
        .LinkTo(*this);
}

void UIShaderFX::Move(Tween& running, Part part, float value, float seconds, Ease ease) const {
    running.Kill();
    if (_picture) running = To(part, value, seconds, std::move(ease));
}

void UIShaderFXButton::Press() {
    Move(_pressing, Overlay, _settings.pressPeak, _settings.pressSeconds);
}

void UIShaderFXButton::Release() {
    Move(_pressing, Overlay, 0, _settings.pressSeconds);
}

void UIShaderFXButton::SetSelected(bool isSelected) {
    Move(_selecting, Outline, isSelected ? 1 : 0, _settings.selectionSeconds, _settings.selectionEase);
}

void UIShaderFXButton::PlayCtaShine() {
    if (!HasPicture()) return;
    StopCtaShine();
    Move(_shining, Sweep, 1, _settings.shineSeconds, Ease::Linear);
    _shining.SetLoops(Tween::Endless);
}

void UIShaderFXButton::StopCtaShine() {
    _shining.Kill();
    if (HasPicture()) Set(Sweep, 0);
}

void UIShaderFXButton::SetInteractable(bool isInteractable) {
    Move(_greying, Saturation, isInteractable ? 1 : 0, _settings.saturationSeconds, _settings.saturationEase);
}

void UIShaderFXButton::OnDisable() {
    for (const Tween& running : {_pressing, _selecting, _shining, _greying}) running.Kill();
}

void UIShaderFXDissolve::DissolveIn() {
    Move(_dissolving, Dissolve, 0, _settings.inSeconds, _settings.inEase);
}

void UIShaderFXDissolve::DissolveOut() {
    Move(_dissolving, Dissolve, 1, _settings.outSeconds, _settings.outEase);
}

void UIShaderFXFillPulse::SetFill(float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    Move(_filling, Fill, part, _settings.fillSeconds, _settings.fillEase);
    _filling.OnComplete([this, part] { Pulse(part < _settings.lowThreshold); });
}

void UIShaderFXFillPulse::Pulse(bool pulses) {
    _pulsing.Kill();
    if (!pulses) return Set(PulseOf, 0);
    Move(_pulsing, PulseOf, 1, _settings.pulseSeconds, _settings.pulseEase);
    _pulsing.SetLoops(Tween::Endless, Tween::Loop::Swing);
}

void UIShaderFXFillPulse::OnDisable() {
    _filling.Kill();
    _pulsing.Kill();
}

void UIShaderFXGrayscale::AnimateTo(float saturation) {
    Move(_greying, Saturation, saturation, _settings.seconds, _settings.ease);
}

void UIShaderFXTintFlash::Flash() {
    _flashing.Kill();
    if (!HasPicture()) return;
    Set(Overlay, 0);
    _flashing = Sequence::Create()
                    .Append(To(Overlay, _settings.peak, _settings.riseSeconds, Ease::OutQuad))
                    .Append(To(Overlay, 0, _settings.fallSeconds, Ease::InQuad))
                    .LinkTo(*this);
}

void UIShineLauncher::OnEnable() {
    UIShaderFX::OnEnable();
    if (!HasPicture()) return;
    _shining = Sequence::Create()
                   .Append(To(Sweep, 1, _settings.seconds, Ease::Linear))
                   .AppendPause(_settings.pause)
                   .SetDelay(Random::Get().Float(_settings.minDelay, _settings.maxDelay))
                   .SetLoops(Tween::Endless)
                   .LinkTo(*this);
}

void UIShineLauncher::OnDisable() {
    _shining.Kill();
    if (HasPicture()) Set(Sweep, 0);
}
