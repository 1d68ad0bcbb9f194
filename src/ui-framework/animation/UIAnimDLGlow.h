#pragma once

#include "ui-framework/animation/UIAnimBase.h"

// A glow and an outline grow behind a card of the daily login; then the glow keeps turning. Hiding is
// immediate.
class UIAnimDLGlow final : public UIAnimBase {
public:
    struct Growth {
        float seconds;
        AnimationCurve scale = AnimationCurve::EaseInOut();
    };
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> glow, outline;
        Growth glowGrowth{0.35f}, outlineGrowth{0.3f};
        float turnSeconds = 8;  // for a full turn
    };
    explicit UIAnimDLGlow(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;

    void OnCreate() override;
    void OnEnable() override;

private:
    void Put(float shown) const;

    Settings _settings;
    AnimatedPart _glow, _outline;
};
