#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

// Fades, moves and scales in, and fades and moves out. Each effect is optional.
class UIAnimFadeScalePosY final : public UIAnimBase {
public:
    struct Fade {
        bool isOn = false;
        float seconds = 0.3f, delay = 0;
    };
    struct FadeOut {
        bool isOn = false;
        float seconds = 0, delay = 0;
    };
    // The curves give absolute positions. An axis without a curve doesn't move.
    struct Move {
        AnimationCurve x, y;
        float seconds = 0.4f, delay = 0;
        bool IsOn() const { return !x.Keys().empty() || !y.Keys().empty(); }
    };
    struct Scale {
        bool isOn = false;
        float seconds = 0.3f, delay = 0;
        Ease ease = SoftEase();
    };
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> faded;  // default: its own object
        Fade fadeIn;
        FadeOut fadeOut;
        Move moveIn, moveOut;
        Scale scaleIn;
    };
    explicit UIAnimFadeScalePosY(Settings settings)
        : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;
    float HideDuration() const override;

    void OnCreate() override;

private:
    void Put(const Move& move, float time) const;
    Tween Follow(const Move& move) const;

    Settings _settings;
    AnimatedPart _part, _faded;
};
