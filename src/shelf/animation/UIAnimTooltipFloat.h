#pragma once

#include "ui-framework/animation/UIAnimBase.h"

// A tooltip that drifts a little as it appears, and further in the same direction as it disappears.
class UIAnimTooltipFloat final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        SlideDirection direction = SlideDirection::Up;
        float distance = 80;
        float distanceSplit = 0.5f;  // share of `distance` covered by the show
        float showSeconds = 0.6f, hideSeconds = 0.6f;
        AnimationCurve showMove = AnimationCurve::EaseInOut(), hideMove = AnimationCurve::EaseInOut();
        bool useScale = true;
        glm::vec2 scaleFrom{0.5f}, scaleTo{1};
        AnimationCurve scaleCurve = AnimationCurve::EaseInOut();
    };
    explicit UIAnimTooltipFloat(Settings settings)
        : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + _settings.showSeconds; }
    float HideDuration() const override { return _settings.hideSeconds; }

    void OnCreate() override;

private:
    void PutShown(float time) const;
    void PutOnWay(float share) const;  // of the whole distance

    Settings _settings;
    AnimatedPart _part;
};
