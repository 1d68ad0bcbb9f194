/*
 * Animates single numbers of a picture's GraphicEffects, such as the alpha of its overlay or the
 * position of its shine. Small accessors name the number, and the base class's Set, Move and To
 * take them as arguments. Most effects keep a tween for each number they animate, which lets them
 * stop it on disable. UI_ShineEffect has no tween and computes its value from the clock in each
 * update.
 */
#include "shelf/effects/PictureEffects.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"

#include <algorithm>
#include <cmath>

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
    // Also puts the sweep back to 0, so that a restarted loop begins at the edge and not where the
    // last one stopped.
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
    // The list holds copies, so this relies on a copied Tween controlling the same animation. The
    // values are not reset here.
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
    // Decided on arrival and by the target: with the default threshold of 0.2, a bar falling from
    // 0.5 to 0.1 starts to pulse when it gets there. One that rises to 0.2 stops then, as 0.2 is
    // not below the threshold.
    _filling.OnComplete([this, part] { Pulse(part < _settings.lowThreshold); });
}

void UIShaderFXFillPulse::Pulse(bool pulses) {
    // An endless pulse must end first, or it would overwrite the 0 set below.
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

void UI_ShineEffect::RandomizeOffset() {
    _startOffset = Random::Get().Float(_settings.startOffsetMin, _settings.startOffsetMax);
}

void UI_ShineEffect::OnUpdate() {
    // With the default 1.2 s of shine and 2.8 s of pause, the rhythm is 4 s. At time 5.6 with an
    // offset of 1, 4.6 s have passed, which is 0.6 s into the second round, so the sweep is at
    // 0.5. From 1.2 s on, part is at least 1 and the sweep rests at 0. Before the offset has
    // passed, time counts as 0.
    const double time = Clock::Get().Time() - _startOffset, rhythm = _settings.seconds + _settings.pause;
    const double part = std::fmod(std::max(time, 0.0), rhythm) / _settings.seconds;
    if (HasPicture()) Set(Sweep, part < 1 ? float(part) : 0);
}

void UI_ShineEffect::OnDisable() {
    if (HasPicture()) Set(Sweep, 0);
}

void UIShaderFXTintFlash::Flash() {
    // A flash during another one starts over from 0. With the default settings it peaks after 0.06
    // s and is gone after 0.24 s.
    _flashing.Kill();
    if (!HasPicture()) return;
    Set(Overlay, 0);
    _flashing = Sequence::Create()
                    .Append(To(Overlay, _settings.peak, _settings.riseSeconds, Ease::OutQuad))
                    .Append(To(Overlay, 0, _settings.fallSeconds, Ease::InQuad))
                    .LinkTo(*this);
}
