#pragma once

#include "ui-framework/animation/UIAnimBase.h"

// Moves the buttons of the daily login out of its card and reveals a text in their place, such as "Come back
// tomorrow!".
class UIAnimDLComeback final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim{.autoShowOnEnable = false};
        Ref<SceneObject> buttons, text;
        float hideSeconds = 0.35f, distance = 800;
        Ease hideEase = Ease::InBack;
        float revealSeconds = 0.4f, revealDelay = 0.25f, fromScale = 0.6f;
        AnimationCurve revealScale = AnimationCurve::EaseInOut();
    };
    explicit UIAnimDLComeback(Settings settings)
        : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void PlayComeback();
    Task<> ComebackTomorrow(CancellationToken token = {}) { return ShowAsync(std::move(token)); }

    void Show() override { PlayComeback(); }
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;

    void OnCreate() override;
    void OnEnable() override { SetHiddenState(); }

private:
    void Put(bool isTextShown) const;

    Settings _settings;
    AnimatedPart _buttons, _text;
};
