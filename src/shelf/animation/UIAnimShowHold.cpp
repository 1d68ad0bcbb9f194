/*
 * Moves one panel between a put-away pose and its rest pose, with scale, offset and opacity
 * changing together. InsertWay() adds either direction to a sequence, so that Show() can hold the
 * entrance, the wait and the exit in one. Both ways of hiding end in CompleteHide().
 */
#include "shelf/animation/UIAnimShowHold.h"

#include "engine/scene/SceneObject.h"

void UIAnimShowHold::Toggle() {
    if (CurrentState() == AnimState::Visible)
        Hide();
    else if (!IsPlaying())
        Show();
}

void UIAnimShowHold::InsertWay(const Sequence& tweens, float at, bool isOut) const {
    const float seconds = isOut ? _settings.hideSeconds : _settings.showSeconds;
    const Ease& ease = isOut ? _settings.hideEase : _settings.showEase;
    tweens.Insert(at, _part.ScaleTo(isOut ? 0 : 1, seconds).SetEase(ease));
    tweens.Insert(at, _part.OffsetTo({0, isOut ? _settings.offsetY : 0}, seconds).SetEase(ease));
    // Fades in to the part's own opacity rather than to 1. The ease is left out here, as the
    // default ones overshoot.
    tweens.Insert(at, _part.FadeTo(isOut ? 0 : _part.opacity, seconds));
}

void UIAnimShowHold::Show() {
    KillAllTweens();
    PutAway();
    const Sequence tweens = BeginTweens(InitialDelay());
    InsertWay(tweens, 0, false);
    // Has to be appended before the exit is inserted: the sequence ends at `showSeconds` here, so
    // the event comes when the panel is in, not after it has left.
    tweens.AppendCall([this] { InvokeShowComplete(); });
    if (!_settings.autoHide) return;
    // With the defaults the exit starts at 0.35 + 1.5 = 1.85 seconds and ends at 2.1, not counting
    // the initial delay.
    InsertWay(tweens, _settings.showSeconds + _settings.holdSeconds, true);
    tweens.AppendCall([this] { CompleteHide(); });
}

void UIAnimShowHold::Hide() {
    // Also cancels the automatic exit that a show has scheduled.
    KillAllTweens();
    const Sequence tweens = BeginTweens();
    InsertWay(tweens, 0, true);
    tweens.AppendCall([this] { CompleteHide(); });
}

void UIAnimShowHold::CompleteHide() {
    // Listeners are called while the object is still active.
    InvokeHideComplete();
    if (_settings.disableOnComplete) Object().SetActive(false);
}

void UIAnimShowHold::PutAway() const {
    _part.SetScale(0);
    _part.SetOffset({0, _settings.offsetY});
    _part.SetOpacity(0);
}

void UIAnimShowHold::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    PutAway();
}

void UIAnimShowHold::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    _part.SetScale(1);
    _part.SetOffset({0, 0});
    _part.SetOpacity(_part.opacity);
}

float UIAnimShowHold::ShowDuration() const {
    return InitialDelay() + _settings.showSeconds +
           (_settings.autoHide ? _settings.holdSeconds + _settings.hideSeconds : 0);
}
