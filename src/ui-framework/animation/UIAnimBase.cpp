/*
 * Drives the life of a show or hide. A derived Show or Hide fills the sequence from BeginShow or
 * BeginHide, whose end sets the state, completes the awaiting caller and fires the event. An
 * animation that uses neither sequence must call InvokeShowComplete or InvokeHideComplete itself,
 * or its awaiting callers aren't completed.
 */
#include "ui-framework/animation/UIAnimBase.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

void UIAnimBase::SetHiddenState() {
    KillAllTweens();
    _state = AnimState::Hidden;
}

void UIAnimBase::SetVisibleState() {
    KillAllTweens();
    _state = AnimState::Visible;
}

void UIAnimBase::OnEnable() {
    if (_settings.autoShowOnEnable) Show();
}

void UIAnimBase::OnDisable() {
    KillAllTweens();
    _shown.Cancel();
    _hidden.Cancel();
}

// Completion may disable or destroy the animation's own object, which cancels its token. Awaiting without a
// token ensures that the first result counts, completion or cancellation.
Task<> UIAnimBase::Play(Completion<> UIAnimBase::*waiting, void (UIAnimBase::*play)(),
                        CancellationToken token) {
    (this->*waiting).Cancel();
    const Completion<> done;
    // Set before the animation starts, because one that ends immediately completes it through this
    // member. The local handle stays with this call when the next one replaces the member.
    this->*waiting = done;
    const CancellationSource either{token, Token()};
    const Subscription cancelling = either.Token().OnCancelled([done] { done.Cancel(); });
    (this->*play)();
    co_await done;
}

Sequence UIAnimBase::BeginTweens(float delay) const {
    const Sequence tweens = Sequence::Create();
    tweens.SetDelay(delay).Unscaled(_settings.useUnscaledTime).LinkTo(*this);
    return tweens;
}

Sequence UIAnimBase::BeginShow() {
    // Must come before the new sequence is created, which would otherwise be stopped as well.
    KillAllTweens();
    const Sequence tweens = BeginTweens(_settings.initialDelay);
    tweens.OnComplete([this] { InvokeShowComplete(); });
    return tweens;
}

Sequence UIAnimBase::BeginHide(float delay) {
    KillAllTweens();
    const Sequence tweens = BeginTweens(delay);
    tweens.OnComplete([this] { InvokeHideComplete(); });
    return tweens;
}

void UIAnimBase::InvokeShowComplete() {
    // State first, so that whoever continues after the completion or handles the event already
    // sees Visible.
    _state = AnimState::Visible;
    _shown.Complete();
    OnShowComplete();
}

void UIAnimBase::InvokeHideComplete() {
    _state = AnimState::Hidden;
    _hidden.Complete();
    OnHideComplete();
}

bool UIAnimBase::CanFade(const AnimatedPart& part) const {
    // An empty part is treated as optional and gives false without an error.
    if (part.object && !part.group)
        Log::Error("[{}] Missing OpacityGroup on '{}'", ClassName(*this), part.object->Name());
    return bool(part.group);
}
