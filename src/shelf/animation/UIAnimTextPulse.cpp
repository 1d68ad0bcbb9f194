/*
 * Drives a text's pulse from one stored level. A change of level kills the running tweens, returns
 * the text to rest and then starts an endless scale loop plus a timed particle burst, both taken
 * from the level's settings. Rest undoes what Begin started, so it also runs when the state is set
 * at once and on disabling, while enabling begins the stored level again.
 */
#include "shelf/animation/UIAnimTextPulse.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIText.h"

void UIAnimTextPulse::OnCreate() {
    if (!_settings.text) {
        Log::Error("[UIAnimTextPulse] text not assigned.");
        SetEnabled(false);
        return;
    }
    _part = AnimatedPart(_settings.text->Object());
    _part.scale = glm::vec2(1);
    _color = _settings.text->Tint();
}

UIAnimTextPulse::Level UIAnimTextPulse::SettingsNow() const {
    if (_level == PulseLevel::Critical) return {_settings.critical, _settings.criticalParticles};
    if (_level == PulseLevel::Warning) return {_settings.warning, _settings.warningParticles};
    return {_settings.normal, _settings.normalParticles};
}

void UIAnimTextPulse::SetLevel(PulseLevel level) {
    // The new level is stored before the comparison, so a repeated level neither restarts the
    // pulse nor raises the event.
    if (std::exchange(_level, level) == level) return;
    KillAllTweens();
    Rest();
    if (level == PulseLevel::None)
        InvokeHideComplete();
    else
        Begin();
    OnLevelChanged(level);
}

void UIAnimTextPulse::Begin() {
    BeginTweens()
        .Append(Progress(_settings.pulseSeconds, [this](float time) { Pulse(time); }))
        .SetLoops(Tween::Endless);
    // The delayed call holds this reference itself, so the burst stops the system it started
    // without looking up the level again.
    const Ref<ParticleSystem> particles = SettingsNow().particles;
    if (!particles) return;
    particles->Play();
    BeginTweens().AppendPause(_settings.burstSeconds).AppendCall([particles] {
        if (particles) particles->Stop();
    });
}

void UIAnimTextPulse::Pulse(float time) const {
    _part.SetScale(SettingsNow().scale.At(time));
    if (_level == PulseLevel::Critical && _settings.criticalColor && _settings.text)
        _settings.text->SetTint(_settings.criticalColor->At(time));
}

void UIAnimTextPulse::Rest() const {
    _part.SetScale(1);
    if (_settings.text) _settings.text->SetTint(_color);
    // Stops all three, because SetLevel has already stored the new level and SettingsNow would no
    // longer give the old one.
    for (const Ref<ParticleSystem>& particles :
         {_settings.normalParticles, _settings.warningParticles, _settings.criticalParticles})
        if (particles) particles->Stop();
}

void UIAnimTextPulse::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    Rest();
    _level = PulseLevel::None;
}

void UIAnimTextPulse::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    Rest();
    _level = PulseLevel::Normal;
}

void UIAnimTextPulse::OnEnable() {
    KillAllTweens();  // of a level that was set while it was disabled
    if (_level != PulseLevel::None) Begin();
    UIAnimBase::OnEnable();
}

void UIAnimTextPulse::OnDisable() {
    UIAnimBase::OnDisable();
    Rest();
}
