/*
 * Describes a text animation that is driven by a level instead of a plain shown or hidden state.
 * Show() and Hide() only translate to SetLevel(), with Normal and None.
 */
#pragma once

#include "engine/draw/Gradient.h"
#include "engine/draw/ParticleSystem.h"
#include "ui-framework/animation/UIAnimBase.h"

#include <optional>

class UIText;

// A text that pulses the more, the more urgent it is. Each new level throws its particles for a while.
class UIAnimTextPulse final : public UIAnimBase {
public:
    enum class PulseLevel { None, Normal, Warning, Critical };

    struct Level {
        // Size over one pulse, with time from 0 to 1. The default curves begin and end at 1, so
        // that pulses can follow each other without a jump; they differ only in their peak of
        // 1.05, 1.15 or 1.3.
        AnimationCurve scale;
        Ref<ParticleSystem> particles;
    };
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<UIText> text;
        float pulseSeconds = 1, burstSeconds = 3;
        Level normal{.scale{{{0, 1}, {0.5f, 1.05f}, {1, 1}}}};
        Level warning{.scale{{{0, 1}, {0.5f, 1.15f}, {1, 1}}}};
        Level critical{.scale{{{0, 1}, {0.5f, 1.3f}, {1, 1}}}};
        std::optional<Gradient> criticalColor;  // over a pulse
    };
    explicit UIAnimTextPulse(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    Event<PulseLevel> OnLevelChanged;

    void SetLevel(PulseLevel level);
    PulseLevel CurrentLevel() const { return _level; }

    // Asks for Normal whatever the current level is, so on a critical text it requests a lower
    // level.
    void Show() override { SetLevel(PulseLevel::Normal); }
    void Hide() override { SetLevel(PulseLevel::None); }
    void SetHiddenState() override;
    void SetVisibleState() override;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    const Level& SettingsNow() const;
    void Begin();
    void Pulse(float time) const;
    void Rest() const;

    Settings _settings;
    AnimatedPart _part;
    Color _color = White;
    PulseLevel _level = PulseLevel::None;
};
