#pragma once

#include "engine/core/Motion.h"
#include "engine/core/TypeName.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

template <class T>
class ValueTween;

// Waits until a tween has ended, completed or killed. Cancelling the wait kills the tween.
class TweenWait final : public Wait {
public:
    TweenWait(std::shared_ptr<Motion> motion, CancellationToken token);

    void await_resume();

private:
    bool IsOver() override { return !_motion || _motion->IsFinished() || _motion->IsOver(); }
    WaitLink& Ring() override { return _motion->waiting; }

    std::shared_ptr<Motion> _motion;
};

// A handle to an animated value. The tween keeps running without its handles; calls on an empty handle are
// no-ops.
//
//     Tween::To(getAlpha, setAlpha, 1.0f, 0.3f).From(0).SetEase(Ease::OutBack).LinkTo(*this);
//
// The start value is read when the tween begins, after its delay and its place in a sequence. Callbacks may
// start and kill tweens and destroy objects, their own included.
class Tween {
public:
    static constexpr int Endless = -1;
    enum class Loop { Restart, Swing };

    Tween() = default;
    explicit Tween(std::shared_ptr<Motion> motion) : _motion(std::move(motion)) {}

    // Animates a number or a vector from its current value.
    template <class Get, class Set, class T = std::remove_cvref_t<std::invoke_result_t<Get&>>>
    static ValueTween<T> To(Get get, Set set, std::type_identity_t<T> end, float seconds);
    // Passes the numbers between two to `set`.
    template <class Set>
    static Tween Between(float from, float to, float seconds, Set set);
    // Pushes a value by `strength` and lets it spring back, with `vibrato` swings per second. With elasticity
    // 1 it swings equally far to both sides, with 0 to one side only.
    template <class Get, class Set, class T = std::remove_cvref_t<std::invoke_result_t<Get&>>>
    static Tween Punch(Get get, Set set, std::type_identity_t<T> strength, float seconds, int vibrato = 10,
                       float elasticity = 1);
    // Shakes a value around its start. `randomness` is the largest deviation of each direction, in degrees.
    template <class Get, class Set, class T = std::remove_cvref_t<std::invoke_result_t<Get&>>>
    static Tween Shake(Get get, Set set, std::type_identity_t<T> strength, float seconds, int vibrato = 10,
                       float randomness = 90, bool fadesOut = true);
    // Moves a position along a smooth line through all points. Without easing its speed is constant.
    template <class Get, class Set, class T = std::remove_cvref_t<std::invoke_result_t<Get&>>>
    static Tween Along(Get get, Set set, std::vector<T> points, float seconds);
    // Moves a position to its end in arcs of this height.
    template <class Get, class Set, class T = std::remove_cvref_t<std::invoke_result_t<Get&>>>
    static Tween Jump(Get get, Set set, std::type_identity_t<T> end, float height, int jumps, float seconds);
    // Calls a function after a delay.
    static Tween Call(float seconds, std::function<void()> function);

    // The default is OutQuad, for sequences Linear.
    Tween SetEase(Ease ease) const;
    // Before the first loop only.
    Tween SetDelay(float seconds) const;
    // Endless tweens never complete.
    Tween SetLoops(int count, Loop kind = Loop::Restart) const;
    // Ignores the game's time scale. Parts of a sequence follow the sequence's time.
    Tween Unscaled(bool isUnscaled = true) const;
    // Kills the tween, without further callbacks, when the object is destroyed. KillAll() finds it by the
    // first linked object.
    template <Living T>
    Tween LinkTo(const T& object) const {
        return LinkTo(object.GetLife(), TypeName<T>());
    }
    Tween LinkTo(Life life, std::string_view owner = "Tween") const;

    Tween OnUpdate(std::function<void()> function) const;
    Tween OnComplete(std::function<void()> function) const;

    bool IsActive() const { return _motion && !_motion->IsOver(); }
    explicit operator bool() const { return IsActive(); }
    // Including delay and all loops.
    float Duration() const { return _motion ? float(_motion->FullDuration()) : 0; }

    // Stops at the current value, without calling OnComplete.
    void Kill() const;
    // Jumps to the end values and calls OnComplete, but none of a sequence's remaining calls.
    void Complete() const;
    void Pause() const;
    void Resume() const;

    static void KillAll(const void* target);
    template <Living T>
    static void KillAll(const T& object) {
        const auto alive = Life(object.GetLife()).lock();
        KillAll(alive.get());
    }

    TweenWait Wait(CancellationToken token = {}) const { return TweenWait(_motion, std::move(token)); }
    TweenWait operator co_await() const { return Wait(); }

protected:
    friend class Sequence;

    template <class T, class Get, class Set>
    static std::shared_ptr<ValueMotion<T>> Move(Get get, Set set, typename ValueMotion<T>::Course course,
                                                float seconds);

    std::shared_ptr<Motion> _motion;
};

template <class T>
class ValueTween : public Tween {
public:
    explicit ValueTween(std::shared_ptr<ValueMotion<T>> motion) : Tween(std::move(motion)) {}

    // Starts from this value, which is applied immediately.
    Tween From(T start) const {
        static_cast<ValueMotion<T>&>(*_motion).SetStart(std::move(start));
        return *this;
    }
};

// Arranges tweens, calls and pauses on one timeline. Parts can be added until it begins; an empty sequence
// completes, too.
//
//     Sequence::Create().Append(rise).Join(fade).AppendPause(0.2f).AppendCall(open).LinkTo(*this);
class Sequence : public Tween {
public:
    static Sequence Create();

    Sequence() = default;

    // Starts after everything added so far.
    Sequence Append(const Tween& tween) const;
    Sequence AppendCall(std::function<void()> function) const;
    Sequence AppendPause(float seconds) const;
    // Starts together with the part added last.
    Sequence Join(const Tween& tween) const;
    Sequence Insert(float at, const Tween& tween) const;
    Sequence InsertCall(float at, std::function<void()> function) const;

private:
    explicit Sequence(std::shared_ptr<SequenceMotion> motion) : Tween(std::move(motion)) {}
    SequenceMotion* Parts() const { return static_cast<SequenceMotion*>(_motion.get()); }
};

#include "engine/core/TweenCourses.h"
