/*
 * Maps showing and hiding of a text onto pulse levels: Show means Normal and Hide means None. The
 * settings give each level above None a scale curve and an optional particle system, and the pulse
 * picks among them by the current level.
 */
#pragma once

#include "engine/draw/Gradient.h"
#include "engine/draw/ParticleSystem.h"
#include "ui-framework/animation/UIAnimBase.h"

#include <optional>

class UIText;

// Text that pulses more strongly the more urgent it is. Each new level also emits its particles for a while.
class UIAnimTextPulse final : public UIAnimBase {
public:
    enum class PulseLevel { None, Normal, Warning, Critical };

    struct Settings {
        UIAnimBase::Settings anim;
        Ref<UIText> text;
        // The length of one loop of the pulse, and the time after which a new level's particles
        // are stopped while the pulse goes on.
        float pulseSeconds = 1, burstSeconds = 3;
        // Scale over one pulse.
        AnimationCurve normal{{{0, 1}, {0.5f, 1.05f}, {1, 1}}};
        AnimationCurve warning{{{0, 1}, {0.5f, 1.15f}, {1, 1}}};
        AnimationCurve critical{{{0, 1}, {0.5f, 1.3f}, {1, 1}}};
        Ref<ParticleSystem> normalParticles, warningParticles, criticalParticles;
        std::optional<Gradient> criticalColor;  // colour over one pulse
    };
    explicit UIAnimTextPulse(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    Event<PulseLevel> OnLevelChanged;

    void SetLevel(PulseLevel level);
    PulseLevel CurrentLevel() const { return _level; }

    void Show() override { SetLevel(PulseLevel::Normal); }
    void Hide() override { SetLevel(PulseLevel::None); }
    void SetHiddenState() override;
    void SetVisibleState() override;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Level {
        // Refers into _settings, so a Level must not outlive the component.
        const AnimationCurve& scale;
        Ref<ParticleSystem> particles;
    };
    Level SettingsNow() const;
    void Begin();
    void Pulse(float time) const;
    void Rest() const;

    Settings _settings;
    AnimatedPart _part;
    // The tint found by OnCreate, which Rest restores.
    Color _color = White;
    PulseLevel _level = PulseLevel::None;
};
