/*
 * Moves an object between its on and off looks, either through tweens or at once. Both ways store
 * the state first and then read the target from LookNow, and both end in SetTouchable.
 */
#include "shelf/animation/UIAnimToggle.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"

void UIAnimToggle::OnCreate() {
    _part = AnimatedPart(Object());
    _part.scale = glm::vec2(1);
    // Starts hidden, so that the following show has something to animate.
    if (ShowsOnEnable()) SetOnImmediate(false);
}

// Completes an interrupted change, so that the look always matches the state.
void UIAnimToggle::OnDisable() {
    UIAnimBase::OnDisable();
    SetOnImmediate(_isOn);
}

void UIAnimToggle::SetOn(bool isOn) {
    if (std::exchange(_isOn, isOn) == isOn) return;
    KillAllTweens();
    const Sequence tweens = BeginTweens(InitialDelay());
    tweens.Insert(0, _part.FadeTo(LookNow().opacity, _settings.seconds));
    tweens.Insert(0, _part.ScaleTo(LookNow().scale, _settings.seconds).SetEase(_settings.scaleEase));
    tweens.OnComplete([this] {
        // The touch flags follow only here, so those of the old look stay in force during the
        // tween.
        SetTouchable();
        _isOn ? InvokeShowComplete() : InvokeHideComplete();
        OnTransitionFinished();
    });
}

void UIAnimToggle::SetOnImmediate(bool isOn) {
    // Must come first, since LookNow and SetTouchable below depend on it.
    _isOn = isOn;
    isOn ? UIAnimBase::SetVisibleState() : UIAnimBase::SetHiddenState();
    _part.SetOpacity(LookNow().opacity);
    _part.SetScale(LookNow().scale);
    SetTouchable();
}

void UIAnimToggle::SetTouchable() const {
    if (!_part.group) return;
    _part.group->SetInteractable(LookNow().isInteractable);
    _part.group->SetBlocksTouches(LookNow().blocksTouches);
}
