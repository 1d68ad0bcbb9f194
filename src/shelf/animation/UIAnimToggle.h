/*
 * Treats a two-state switch as an animation, so that showing is turning on and hiding is turning
 * off. The one flag _isOn picks the Look that the tweens, the immediate setter and the touch flags
 * use, and both directions take the same time.
 */
#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

// Animates between an enabled and a disabled look.
class UIAnimToggle final : public UIAnimBase {
public:
    struct Look {
        float opacity = 1;
        glm::vec2 scale{1};
        bool isInteractable = true, blocksTouches = true;
    };
    struct Settings {
        UIAnimBase::Settings anim;
        float seconds = 0.25f;
        Ease scaleEase = SoftEase();
        Look on;
        // The scale is left at 1, so by default the off look differs in opacity and touch only.
        Look off{.opacity = 0.5f, .isInteractable = false, .blocksTouches = false};
    };
    explicit UIAnimToggle(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    Event<> OnTransitionFinished;  // in either direction

    // Reports completion like a show or a hide.
    void SetOn(bool isOn);
    void SetOnImmediate(bool isOn);
    void Toggle() { SetOn(!_isOn); }
    bool IsOn() const { return _isOn; }

    void Show() override { SetOn(true); }
    void Hide() override { SetOn(false); }
    void SetHiddenState() override { SetOnImmediate(false); }
    void SetVisibleState() override { SetOnImmediate(true); }
    // With an initial delay of 0.1 and the default 0.25 this is 0.35.
    float ShowDuration() const override { return InitialDelay() + _settings.seconds; }
    float HideDuration() const override { return ShowDuration(); }

    void OnCreate() override;
    void OnDisable() override;

private:
    const Look& LookNow() const { return _isOn ? _settings.on : _settings.off; }
    void SetTouchable() const;

    Settings _settings;
    AnimatedPart _part;
    bool _isOn = true;
};
