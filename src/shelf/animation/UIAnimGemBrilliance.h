#pragma once

#include "ui-framework/animation/UIAnimBase.h"

// A gem flares up for a second: a glow on top, an additive copy, a scale pulse and turning rays. Never plays
// automatically.
class UIAnimGemBrilliance final : public UIAnimBase {
public:
    struct Flash {
        float inSeconds, outSeconds, peakScale = 1;
        AnimationCurve scale{{{0, 0}, {0.35f, 1}, {1, 0}}};
        float Seconds() const { return inSeconds + outSeconds; }
    };
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> topGlow, additiveGem, gem, rays;
        Flash glowFlash{0.3f, 0.6f}, additiveFlash{0.3f, 0.7f, 1.15f};
        Flash gemFlash{0.3f, 0.7f, 1.25f};  // scale only, no fade
        Flash raysFlash{0.35f, 0.65f, 1.3f};
        float raysDegreesPerSecond = 120;
    };
    explicit UIAnimGemBrilliance(Settings settings);

    Event<> OnAnimationStarted;
    Event<>& OnAnimationFinished = OnShowComplete;

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;

    void OnCreate() override;

private:
    void SwitchEffects(bool isOn) const;

    Settings _settings;
    AnimatedPart _glow, _additive, _gem, _rays;
};
