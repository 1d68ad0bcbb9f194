#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "ui-framework/animation/AnimatedPart.h"

enum class AnimState { Hidden, Showing, Visible, Hiding };

// Shows and hides something with an animation. By itself it shows whenever it is enabled; who wants to wait
// for it calls ShowAsync or HideAsync. What stands in a template is the pose that it shows.
class UIAnimBase : public Component {
public:
    struct Settings {
        float initialDelay = 0;
        bool autoShowOnEnable = true;
        bool useUnscaledTime = false;  // also plays while the game stands still
    };

    Event<> OnShowComplete, OnHideComplete;

    virtual void Show() { _state = AnimState::Showing; }
    virtual void Hide() { _state = AnimState::Hiding; }
    // At once.
    virtual void SetHiddenState();
    virtual void SetVisibleState();
    // How long they take, with the delay: what a composer plans with.
    virtual float ShowDuration() const { return 0; }
    virtual float HideDuration() const { return 0; }

    // Until it is complete. Ends as cancelled when the token is, when the component is disabled, and when
    // somebody waits for another one.
    Task<> ShowAsync(CancellationToken token = {}) {
        return Play(&UIAnimBase::_shown, &UIAnimBase::Show, token);
    }
    Task<> HideAsync(CancellationToken token = {}) {
        return Play(&UIAnimBase::_hidden, &UIAnimBase::Hide, token);
    }

    AnimState CurrentState() const { return _state; }
    bool IsPlaying() const { return _state == AnimState::Showing || _state == AnimState::Hiding; }
    // Off for those that another animation plays.
    void SetAutoShowOnEnable(bool isOn) { _settings.autoShowOnEnable = isOn; }

    void OnEnable() override;
    void OnDisable() override;

protected:
    explicit UIAnimBase(Settings settings) : _settings(settings) {}

    // An empty time line in the place of all that runs; when it is through, the show or hide is complete.
    Sequence BeginShow();
    Sequence BeginHide(float delay = 0);
    // One that runs beside the others and tells nobody.
    Sequence BeginTweens(float delay = 0) const;
    void KillAllTweens() { Tween::KillAll(*this); }

    void InvokeShowComplete();
    void InvokeHideComplete();

    bool ShowsOnEnable() const { return _settings.autoShowOnEnable; }
    float InitialDelay() const { return _settings.initialDelay; }

    // Whether a part can fade; the log tells of one that can't.
    bool CanFade(const AnimatedPart& part) const;

private:
    Task<> Play(Completion<> UIAnimBase::*waiting, void (UIAnimBase::*play)(), CancellationToken token);

    Settings _settings;
    AnimState _state = AnimState::Hidden;
    Completion<> _shown, _hidden;  // what the last callers wait for
};
