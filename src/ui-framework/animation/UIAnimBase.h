#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "ui-framework/animation/AnimatedPart.h"

enum class AnimState { Hidden, Showing, Visible, Hiding };

// Base of animations that show and hide an object. Plays Show when enabled, unless the settings disable that.
// Templates define the visible state.
class UIAnimBase : public Component {
public:
    struct Settings {
        float initialDelay = 0;
        bool autoShowOnEnable = true;
        bool useUnscaledTime = false;  // also plays while the game is paused
    };

    Event<> OnShowComplete, OnHideComplete;

    virtual void Show() { _state = AnimState::Showing; }
    virtual void Hide() { _state = AnimState::Hiding; }
    // Without an animation.
    virtual void SetHiddenState();
    virtual void SetVisibleState();
    // Including the initial delay.
    virtual float ShowDuration() const { return 0; }
    virtual float HideDuration() const { return 0; }

    // Completes with the animation. Cancelled by the token, by disabling the component or by the next call.
    Task<> ShowAsync(CancellationToken token = {}) {
        return Play(&UIAnimBase::_shown, &UIAnimBase::Show, token);
    }
    Task<> HideAsync(CancellationToken token = {}) {
        return Play(&UIAnimBase::_hidden, &UIAnimBase::Hide, token);
    }

    AnimState CurrentState() const { return _state; }
    bool IsPlaying() const { return _state == AnimState::Showing || _state == AnimState::Hiding; }
    // Turned off for animations that are played by another one.
    void SetAutoShowOnEnable(bool isOn) { _settings.autoShowOnEnable = isOn; }

    void OnEnable() override;
    void OnDisable() override;

protected:
    explicit UIAnimBase(Settings settings) : _settings(settings) {}

    // Stops all running tweens and returns an empty sequence, whose end completes the show or hide.
    Sequence BeginShow();
    Sequence BeginHide(float delay = 0);
    // Returns a sequence that runs beside the others and doesn't complete anything.
    Sequence BeginTweens(float delay = 0) const;
    void KillAllTweens() { Tween::KillAll(*this); }

    void InvokeShowComplete();
    void InvokeHideComplete();

    bool ShowsOnEnable() const { return _settings.autoShowOnEnable; }
    float InitialDelay() const { return _settings.initialDelay; }

    // Logs an error if the part can't fade.
    bool CanFade(const AnimatedPart& part) const;

private:
    Task<> Play(Completion<> UIAnimBase::*waiting, void (UIAnimBase::*play)(), CancellationToken token);

    Settings _settings;
    AnimState _state = AnimState::Hidden;
    Completion<> _shown, _hidden;  // awaited by the latest callers
};
