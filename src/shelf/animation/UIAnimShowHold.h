#pragma once

#include "ui-framework/animation/UIAnimBase.h"

// A panel pops in from below, waits, and pops out again.
class UIAnimShowHold final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        float showSeconds = 0.35f, holdSeconds = 1.5f, hideSeconds = 0.25f;
        float offsetY = -80;  // of the hidden panel
        Ease showEase = Ease::OutBack, hideEase = Ease::InBack;
        bool autoHide = true;
        bool disableOnComplete = false;  // deactivates its object once it is hidden
    };
    explicit UIAnimShowHold(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Toggle();

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;
    float HideDuration() const override { return InitialDelay() + _settings.hideSeconds; }

    void OnCreate() override { _part = AnimatedPart(Object()); }

private:
    void PutAway() const;
    void InsertWay(const Sequence& tweens, float at, bool isOut) const;
    void CompleteHide();

    Settings _settings;
    AnimatedPart _part;
};
