#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

// A collected object floats up, swaying, and fades out above the trigger's height. Never plays automatically.
class UIAnimCollectableRise final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> target;   // default: its own object
        Ref<SceneObject> trigger;  // the fade starts at its height
        float speed = 150;         // average, in canvas units per second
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
    AnimatedPart _part;  // state at the start of the rise
    bool _isFading = false;
};
