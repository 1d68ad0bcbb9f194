/*
 * Passes calls on tween handles to the shared motion behind them, which holds all settings and
 * state. Setters and sequence builders return a copy of the handle, so chained calls keep changing
 * the same motion, and an empty handle passes through unchanged. A new sequence is registered in
 * Motions before its handle is returned. Append(), AppendCall() and Join() pick a time and leave
 * the rest to Insert() and InsertCall().
 */
#include "engine/core/Tween.h"

#include <algorithm>

TweenWait::TweenWait(std::shared_ptr<Motion> motion, CancellationToken token)
    : Wait(std::move(token)), _motion(std::move(motion)) {}

// A token cancelled before the wait began also ends here, since await_ready() then skips the
// suspension. Errors other than Cancelled pass through without killing the motion.
void TweenWait::await_resume() {
    try {
        Wait::await_resume();
    } catch (const Cancelled&) {
        if (_motion) _motion->Kill();
        throw;
    }
}

Tween Tween::Call(float seconds, std::function<void()> function) {
    // Converting the sequence to a Tween loses nothing, because Sequence adds no members.
    return Sequence::Create().AppendPause(seconds).AppendCall(std::move(function));
}

Tween Tween::SetEase(Ease ease) const {
    if (_motion) _motion->ease = std::move(ease);
    return *this;
}

Tween Tween::SetDelay(float seconds) const {
    // A negative delay counts as none.
    if (_motion) _motion->delay = std::max(seconds, 0.0f);
    return *this;
}

Tween Tween::SetLoops(int count, Loop kind) const {
    if (!_motion) return *this;
    _motion->loops = count;
    _motion->swings = kind == Loop::Swing;
    return *this;
}

Tween Tween::Unscaled(bool isUnscaled) const {
    if (_motion) _motion->isUnscaled = isUnscaled;
    return *this;
}

Tween Tween::LinkTo(Life life, std::string_view owner) const {
    if (!_motion) return *this;
    // Must run before `life` is moved away below. The first living object stays the target, while
    // a later link still replaces the life and the owner.
    if (!_motion->target) _motion->target = life.lock().get();
    _motion->life = std::move(life);
    _motion->isLinked = true;
    _motion->owner = owner;
    return *this;
}

Tween Tween::OnUpdate(std::function<void()> function) const {
    if (_motion) _motion->onUpdate = std::move(function);
    return *this;
}

Tween Tween::OnComplete(std::function<void()> function) const {
    if (_motion) _motion->onComplete = std::move(function);
    return *this;
}

void Tween::Kill() const {
    if (_motion) _motion->Kill();
}

void Tween::Complete() const {
    if (_motion) _motion->Complete();
}

void Tween::Pause() const {
    if (_motion) _motion->isPaused = true;
}

void Tween::Resume() const {
    if (_motion) _motion->isPaused = false;
}

void Tween::KillAll(const void* target) {
    Motions::Get().KillAll(target);
}

Sequence Sequence::Create() {
    auto motion = std::make_shared<SequenceMotion>();
    Motions::Get().Add(motion);
    return Sequence(std::move(motion));
}

Sequence Sequence::Insert(float at, const Tween& tween) const {
    if (_motion && tween._motion) Parts()->Insert(at, tween._motion);
    return *this;
}

Sequence Sequence::InsertCall(float at, std::function<void()> function) const {
    if (_motion) Parts()->InsertCall(at, std::move(function));
    return *this;
}

Sequence Sequence::Append(const Tween& tween) const {
    return _motion ? Insert(_motion->duration, tween) : *this;
}

Sequence Sequence::AppendCall(std::function<void()> function) const {
    return _motion ? InsertCall(_motion->duration, std::move(function)) : *this;
}

Sequence Sequence::AppendPause(float seconds) const {
    if (_motion) Parts()->AppendPause(seconds);
    return *this;
}

Sequence Sequence::Join(const Tween& tween) const {
    return _motion ? Insert(Parts()->LastStart(), tween) : *this;
}
