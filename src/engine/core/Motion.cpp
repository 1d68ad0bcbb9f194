/*
 * Plays tweens and sequences. MoveAll() advances the time of the top-level motions and passes it
 * to MoveTo(), which splits it into finished loops and a share of the current one for Place() to
 * apply. A sequence's Place() turns that share into a time and moves its parts through the same
 * MoveTo(), so sequences can be nested. A finished motion can still be moved back or rewound,
 * while Kill() is final. Callbacks may kill or complete their own motion, so its functions are
 * dropped only when no call is running.
 */
#include "engine/core/Motion.h"

#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"

#include <algorithm>
#include <stdexcept>

// Tolerance for summed frame times, so that rounding never costs a tween an extra frame.
constexpr double Rounding = 1e-4;

// Keeps the motion and its functions alive while one of them runs.
class Motion::Calling {
public:
    explicit Calling(Motion& motion) : _motion(motion.shared_from_this()) { ++_motion->_calls; }
    ~Calling() {
        // Calls can be nested, and only the outermost one drops the functions. A callback that
        // kills its motion would otherwise be destroyed while it runs.
        if (--_motion->_calls == 0 && _motion->_isOver) _motion->DropFunctions();
    }
    Calling(const Calling&) = delete;
    Calling& operator=(const Calling&) = delete;

private:
    std::shared_ptr<Motion> _motion;
};

double Motion::FullDuration() const {
    // The delay counts once and an endless motion as one loop: delay 0.5, duration 2 and 3 loops
    // give 6.5.
    return double(delay) + double(duration) * std::max(loops, 1);
}

void Motion::Call(const std::function<void()>& function) {
    if (!function || _isOver) return;
    const Calling calling(*this);
    Guarded(owner, function);
}

void Motion::DropFunctions() {
    onUpdate = onComplete = {};
}

void Motion::MoveTo(double time, bool withCallbacks) {
    if (_isOver) return;
    // The callbacks may refer to the destroyed object.
    if (HasLostItsObject()) return Kill();
    const Calling calling(*this);
    // Exceptions from Begin(), Place() or Restart() end the motion, while those from callbacks are
    // already caught in Call() and only logged.
    if (!Guarded(owner, [&] { PlayLoops(time - delay, withCallbacks); })) Kill();
}

void Motion::PlayLoops(double time, bool withCallbacks) {
    if (!_hasBegun) {
        if (time < -Rounding) return;
        _hasBegun = true;
        Begin();
    }
    const bool isEndless = loops < 0;
    const int count = std::max(loops, 1);
    // Loops of zero length: an endless tween plays one per frame, others play all at once.
    const double turns = duration > 0 ? std::max(time, 0.0) / duration : isEndless ? _loop + 1 : count;
    // The tolerance in turns: with a duration of 0.5 it is 0.0002, so a time of 0.49995 already
    // ends the loop.
    const double nearlyTurned = duration > 0 ? Rounding / duration : 0;
    const bool isAtEnd = !isEndless && turns + nearlyTurned >= count;
    // The number of finished loops. With a duration of 2 and 3 loops, time 2.5 gives 1.25 turns:
    // one loop is finished and the share is 0.25, or 0.75 on the way back if the motion swings.
    const int loop = isAtEnd ? count : int(turns + nearlyTurned);

    if (!isAtEnd) _isFinished = false;
    _loop = std::min(_loop, loop);  // a swinging sequence also plays its parts backwards
    while (_loop < loop) {
        const bool isBackwards = swings && _loop % 2 == 1;
        // Each passed loop is placed at its end, so that a long frame doesn't skip the calls of a
        // sequence.
        Place(isBackwards ? 0 : 1, withCallbacks);
        if (_isOver) return;
        ++_loop;
        // Not after the last loop, whose end state must stay.
        if (!swings && (isEndless || _loop < count)) Restart();
    }
    if (!isAtEnd && duration > 0) {
        const float share = float(std::clamp(turns - loop, 0.0, 1.0));
        Place(swings && loop % 2 == 1 ? 1 - share : share, withCallbacks);
    }
    if (withCallbacks) Call(onUpdate);
    if (!isAtEnd || _isFinished || _isOver) return;
    // Set before the callback, so that a Complete() inside it returns at once instead of calling
    // it again.
    _isFinished = true;
    if (withCallbacks) Call(onComplete);
    Scheduler::Get().Wake(waiting);
}

void Motion::Complete() {
    if (_isOver || _isFinished) return;
    const Calling calling(*this);
    if (loops < 0) loops = _loop + 1;
    // Moves silently, so onComplete isn't called in PlayLoops() but once below. An endless motion
    // ends with its current loop.
    MoveTo(FullDuration(), false);
    Call(onComplete);
    Kill();
}

void Motion::Kill() {
    if (std::exchange(_isOver, true)) return;
    // Since _isOver is already set, this drops the functions on leaving, unless an outer call is
    // still running and does it later.
    const Calling calling(*this);
    KillParts();
    Scheduler::Get().Wake(waiting);
}

void Motion::Rewind() {
    if (!_hasBegun || _isOver) return;
    const Calling calling(*this);
    // _hasBegun stays set, so Begin() isn't called again.
    _loop = 0;
    _isFinished = false;
    if (!Guarded(owner, [this] { Restart(); })) Kill();
}

Motions& Motions::Get() {
    static ProcessWide<Motions> motions;
    return *motions;
}

void Motions::Add(std::shared_ptr<Motion> motion) {
    motion->_madeInFrame = Clock::Get().Frame();
    _all.push_back(std::move(motion));
}

void Motions::MoveAll() {
    const Clock& clock = Clock::Get();
    // Motions created by callbacks are first moved in the next frame.
    const std::size_t count = _all.size();
    for (std::size_t i = 0; i < count; ++i) {
        const auto motion = _all[i];
        // A paused motion that lost its object goes on to MoveTo(), which kills it.
        if (motion->isPart || (motion->isPaused && !motion->HasLostItsObject())) continue;
        if (motion->_madeInFrame != clock.Frame())
            motion->_time += motion->isUnscaled ? clock.UnscaledDeltaTime() : clock.DeltaTime();
        motion->MoveTo(motion->_time);
        // Done here and not in PlayLoops(), because a finished part must survive for its sequence
        // to rewind it.
        if (motion->_isFinished) motion->Kill();
    }
    std::erase_if(_all, [](const auto& motion) { return motion->_isOver || motion->isPart; });
}

void Motions::KillAll(const void* target) {
    if (!target) return;
    // Killed motions stay listed until MoveAll() erases them, so a callback can call this without
    // disturbing the loop there.
    const std::size_t count = _all.size();
    for (std::size_t i = 0; i < count; ++i) {
        const auto motion = _all[i];
        if (motion->isPart) continue;
        if (motion->target == target)
            motion->Kill();
        else
            motion->KillPartsOf(target);
    }
}

void SequenceMotion::Insert(Part part, double length) {
    if (HasBegun()) throw std::logic_error("Cannot add to a sequence that is playing");
    _lastStart = part.at;
    duration = std::max(duration, float(part.at + length));
    // Parts stay sorted by start, which lets PlayForward() stop early; those with the same start
    // play in the order they were added.
    const auto place = std::upper_bound(_parts.begin(), _parts.end(), part.at,
                                        [](float at, const Part& other) { return at < other.at; });
    _parts.insert(place, std::move(part));
}

void SequenceMotion::Insert(float at, std::shared_ptr<Motion> motion) {
    if (!motion || motion->IsOver()) return;
    if (motion->loops < 0) {
        Log::Warning("[{}] An endless tween in a sequence is played once", owner);
        motion->loops = 1;
    }
    // Motions now skips this motion and drops it from its list; the sequence moves it instead.
    motion->isPart = true;
    const double length = motion->FullDuration();
    Insert({.at = at, .motion = std::move(motion)}, length);
}

void SequenceMotion::InsertCall(float at, std::function<void()> call) {
    Insert({.at = at, .call = std::move(call)}, 0);
}

void SequenceMotion::AppendPause(float seconds) {
    _lastStart = duration;
    duration += seconds;
}

void SequenceMotion::Place(float share, bool withCallbacks) {
    // The eased time decides the direction, so an ease that dips back also plays parts in reverse.
    const float time = ease(share) * duration;
    if (time < _time)
        PlayBack(time, withCallbacks);
    else
        PlayForward(time, withCallbacks);
}

void SequenceMotion::PlayForward(float time, bool withCallbacks) {
    _time = time;
    for (Part& part : _parts) {
        if (part.at > time + Rounding || IsOver()) return;
        if (part.isPlayed) continue;
        if (part.motion) {
            part.motion->MoveTo(time - part.at, withCallbacks);
            part.isPlayed = part.motion->IsFinished() || part.motion->IsOver();
        } else {
            // Marked even without callbacks, so that a skipped call isn't made up for later.
            part.isPlayed = true;
            if (withCallbacks) Call(part.call);
        }
    }
}

void SequenceMotion::PlayBack(float time, bool withCallbacks) {
    _time = time;
    // In reverse, so that where two parts move the same thing, the earlier one has the last word.
    for (auto part = _parts.rbegin(); part != _parts.rend() && !IsOver(); ++part) {
        if (!part->motion) {
            // A call that was passed runs again on the way back, and its mark is cleared for the
            // next pass forward.
            if (part->at >= time && std::exchange(part->isPlayed, false) && withCallbacks) Call(part->call);
        } else if (time <= part->at) {
            part->isPlayed = false;
            part->motion->Rewind();
        } else if (time < part->at + part->motion->FullDuration()) {
            // Back at 2.5, a part from 2 to 3 is moved to 0.5, while one that ended at 2 stays
            // finished.
            part->isPlayed = false;
            part->motion->MoveTo(time - part->at, withCallbacks);
        }
    }
}

void SequenceMotion::Restart() {
    _time = 0;
    for (auto part = _parts.rbegin(); part != _parts.rend(); ++part) {
        part->isPlayed = false;
        if (part->motion) part->motion->Rewind();
    }
}

void SequenceMotion::KillPartsOf(const void* target) {
    for (std::size_t i = 0; i < _parts.size(); ++i) {
        const auto motion = _parts[i].motion;
        if (!motion) continue;
        if (motion->target != target) motion->KillPartsOf(target);
        // Parts that haven't begun yet are meant to play later.
        else if (motion->HasBegun() && !motion->IsFinished())
            motion->Kill();
    }
}

void SequenceMotion::KillParts() {
    for (const Part& part : _parts)
        if (part.motion) part.motion->Kill();
}

void SequenceMotion::DropFunctions() {
    Motion::DropFunctions();
    // The parts hold the inserted calls and may be in the middle of a loop in PlayForward() or
    // PlayBack(), so they too must wait for the outermost call to end.
    _parts.clear();
}
