#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

// A collected thing floats up, swaying, and fades once it has passed a certain height. Then it is gone. It
// begins only when it is told to.
class UIAnimCollectableRise final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> target;   // none: its own object
        Ref<SceneObject> trigger;  // at whose height it fades
        float speed = 150;         // canvas units a second, on the average
        Ease ease = Ease::InQuad;
        float swaySeconds = 0.6f, swayAngle = 15;
        AnimationCurve sway{{{0, 0}, {0.25f, 1}, {0.5f, 0}, {0.75f, -1}, {1, 0}}};
        float fadeSeconds = 0.25f;
        Ref<SceneObject> activateOnPlay;
        bool destroyOnComplete = true;
    };
    explicit UIAnimCollectableRise(Settings settings);

    void SetTrigger(SceneObject& trigger) { _settings.trigger = trigger; }

    void Show() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + RiseSeconds(); }

    void OnCreate() override;

private:
    float RiseSeconds() const;
    void FadeAtTrigger();

    Settings _settings;
    AnimatedPart _part;  // as the rise began
    bool _isFading = false;
};
