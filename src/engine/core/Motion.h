#pragma once

#include "engine/core/Ease.h"
#include "engine/core/Life.h"
#include "engine/core/Wait.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

// What a Tween handle stands for. Subclasses know what happens within one loop; this class knows the rest:
// delay, loops, and how to end safely from within any of the functions that it calls.
class Motion : public std::enable_shared_from_this<Motion> {
public:
    explicit Motion(float duration) : duration(duration) {}
    Motion(const Motion&) = delete;
    Motion& operator=(const Motion&) = delete;
    virtual ~Motion() = default;

    // Goes to a time since its start, the delay included. What lies between counts as played.
    void MoveTo(double time, bool withCallbacks = true);
    // Jumps to the end values, and of all callbacks calls only its own for completion.
    void Complete();
    void Kill();
    // Kills what moves for this target within a sequence.
    virtual void KillPartsOf(const void* /*target*/) {}
    // Goes back to its start values, ready to be played again.
    void Rewind();

    // With delay and all loops.
    double FullDuration() const;
    bool HasBegun() const { return _hasBegun; }
    // Has reached its end, but as a part of a sequence may play again.
    bool IsFinished() const { return _isFinished; }
    // Will never move again.
    bool IsOver() const { return _isOver; }

    float duration;  // of one loop
    float delay = 0;
    int loops = 1;  // below 0: endless
    bool swings = false;
    bool isUnscaled = false;
    bool isPaused = false;
    bool isPart = false;  // of a sequence, which then moves it
    bool isLinked = false;
    Life life;
    const void* target = nullptr;
    std::string_view owner = "Tween";  // for the log
    Ease ease;
    std::function<void()> onUpdate, onComplete;
    WaitLink waiting;

protected:
    // The motion's own time has come.
    virtual void Begin() = 0;
    // Goes to a place within a loop, from 0 to 1.
    virtual void Place(float share, bool withCallbacks) = 0;
    virtual void Restart() { Place(0, false); }
    virtual void KillParts() {}
    virtual void DropFunctions();

    void Call(const std::function<void()>& function);

private:
    friend class Motions;
    class Calling;

    bool HasLostItsObject() const { return isLinked && life.expired(); }
    void PlayLoops(double time, bool withCallbacks);

    int _loop = 0;
    int _calls = 0;  // under way; until they return, functions stay alive
    bool _hasBegun = false;
    bool _isFinished = false;
    bool _isOver = false;
    std::uint64_t _madeInFrame = 0;
    double _time = 0;
};

// All motions that move by themselves.
class Motions {
public:
    static Motions& Get();

    Motions() = default;
    Motions(const Motions&) = delete;
    Motions& operator=(const Motions&) = delete;

    void Add(std::shared_ptr<Motion> motion);
    void MoveAll();
    void KillAll(const void* target);

private:
    std::vector<std::shared_ptr<Motion>> _all;
};

// Moves a value: `course` says where it is at a share of the way, given its start.
template <class T>
class ValueMotion final : public Motion {
public:
    using Course = std::function<T(const T& start, const Ease& ease, float share)>;

    ValueMotion(std::function<T()> get, std::function<void(const T&)> set, Course course, float duration)
        : Motion(duration), _get(std::move(get)), _set(std::move(set)), _course(std::move(course)) {}

    void SetStart(T start) {
        _start = std::move(start);
        _isStartGiven = true;
        _set(_start);
    }

private:
    void Begin() override {
        if (!_isStartGiven) _start = _get();
    }
    void Place(float share, bool) override { _set(_course(_start, ease, share)); }
    void DropFunctions() override {
        Motion::DropFunctions();
        _get = {};
        _set = {};
        _course = {};
    }

    std::function<T()> _get;
    std::function<void(const T&)> _set;
    Course _course;
    T _start{};
    bool _isStartGiven = false;
};

// Plays other motions and calls functions, each at its time.
class SequenceMotion final : public Motion {
public:
    SequenceMotion() : Motion(0) { ease = Ease::Linear; }

    void Insert(float at, std::shared_ptr<Motion> motion);
    void InsertCall(float at, std::function<void()> call);
    void AppendPause(float seconds);
    float LastStart() const { return _lastStart; }

    void KillPartsOf(const void* target) override;

private:
    struct Part {
        float at;
        std::shared_ptr<Motion> motion;  // or
        std::function<void()> call;
        bool isPlayed = false;
    };

    void Begin() override {}
    void Place(float share, bool withCallbacks) override;
    void Restart() override;
    void KillParts() override;
    void DropFunctions() override;

    void Insert(Part part, double length);
    void PlayForward(float time, bool withCallbacks);
    void PlayBack(float time, bool withCallbacks);

    std::vector<Part> _parts;  // by time
    float _lastStart = 0;
    float _time = 0;
};
