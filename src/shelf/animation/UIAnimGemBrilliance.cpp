/*
 * Builds one short flash from overlapping tweens that start together. Show() puts the parts at
 * rest, switches the effect objects on and lets the fades, pulses and the turn run side by side;
 * the completion callback switches the objects off again. Both Show() and Hide() return at once if
 * the additive part has no group, so OnCreate() has to run first.
 */
#include "shelf/animation/UIAnimGemBrilliance.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>

UIAnimGemBrilliance::UIAnimGemBrilliance(Settings settings)
    : UIAnimBase(settings.anim), _settings(std::move(settings)) {
    SetAutoShowOnEnable(false);
}

void UIAnimGemBrilliance::OnCreate() {
    _glow = AnimatedPart(_settings.topGlow);
    _additive = AnimatedPart(_settings.additiveGem);
    _gem = AnimatedPart(_settings.gem);
    _rays = AnimatedPart(_settings.rays);
    if (_additive && !CanFade(_additive)) SetEnabled(false);
}

void UIAnimGemBrilliance::SwitchEffects(bool isOn) const {
    for (const AnimatedPart& effect : {_glow, _additive, _rays})
        if (effect) effect.object->SetActive(isOn);
}

void UIAnimGemBrilliance::Show() {
    if (!_additive.group) return;
    // Opacity goes to 0 before the objects are switched on, so that they don't appear at the
    // strength an interrupted flash left them with.
    SetHiddenState();
    SwitchEffects(true);
    UIAnimBase::Show();

    const Sequence tweens = BeginTweens();
    const auto fade = [&](const AnimatedPart& part, const Flash& flash) {
        tweens.Insert(0, part.FadeTo(1, flash.inSeconds));
        tweens.Insert(flash.inSeconds, part.FadeTo(0, flash.outSeconds));
    };
    const auto pulse = [&](const AnimatedPart& part, const Flash& flash) {
        tweens.Insert(0, part.ScaleTo(flash.peakScale, flash.Seconds()).SetEase(Ease::Curve(flash.scale)));
    };
    fade(_glow, _settings.glowFlash);
    fade(_additive, _settings.additiveFlash);
    fade(_rays, _settings.raysFlash);
    pulse(_additive, _settings.additiveFlash);
    pulse(_gem, _settings.gemFlash);
    pulse(_rays, _settings.raysFlash);
    // With the defaults 0.35 + 0.65 seconds at 120 degrees per second, so the rays turn by 120
    // degrees.
    const float turning = _settings.raysFlash.Seconds();
    tweens.Insert(0, _rays.TurnTo(_settings.raysDegreesPerSecond * turning, turning).SetEase(Ease::Linear));
    tweens.OnComplete([this] {
        // Comes before the event, or a listener that calls Show() again would have its effects
        // switched off.
        SwitchEffects(false);
        InvokeShowComplete();
    });
    OnAnimationStarted();
}

void UIAnimGemBrilliance::Hide() {
    if (!_additive.group) return;
    SetHiddenState();
    SwitchEffects(false);
    InvokeHideComplete();
}

void UIAnimGemBrilliance::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    for (const AnimatedPart& effect : {_glow, _additive, _rays}) effect.SetOpacity(0);
    for (const AnimatedPart& part : {_additive, _gem, _rays}) part.SetScale(1);
    _rays.SetTurn(0);
}

void UIAnimGemBrilliance::SetVisibleState() {
    SetHiddenState();  // only the gem is visible between flashes
    UIAnimBase::SetVisibleState();
}

// The flashes run in parallel, so the longest one counts: 1 second with the defaults, as the glow
// takes 0.9.
float UIAnimGemBrilliance::ShowDuration() const {
    return std::max({_settings.glowFlash.Seconds(), _settings.additiveFlash.Seconds(),
                     _settings.gemFlash.Seconds(), _settings.raysFlash.Seconds()});
}
