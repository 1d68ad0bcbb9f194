#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

// Draws attention to an object: it wobbles, crouches and jumps in a loop. A show never completes, and a hide
// is immediate.
class UIAnimSquashJump final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> target;
        float shakeDegrees = 6, shakeSeconds = 0.35f;
        int shakeVibrato = 4;
        float height = 28, phaseSeconds = 0.12f, arcSeconds = 0.45f, loopWait = 1.4f;
        AnimationCurve arc = OutAndBack();
    };
    explicit UIAnimSquashJump(Settings settings)
        : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;

    void OnCreate() override;

private:
    Settings _settings;
    AnimatedPart _part;
};
