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

// The state behind a Tween handle. Subclasses play a single loop; this class handles delay, loops, and being
// killed from within its own callbacks.
class Motion : public std::enable_shared_from_this<Motion> {
public:
    explicit Motion(float duration) : duration(duration) {}
    Motion(const Motion&) = delete;
    Motion& operator=(const Motion&) = delete;
    virtual ~Motion() = default;

    // Moves to a time since the start, delay included, and plays everything in between.
    void MoveTo(double time, bool withCallbacks = true);
    // Jumps to the end values. Of all callbacks only its own onComplete is called.
    void Complete();
    void Kill();
    // Kills the running parts of a sequence that belong to this target.
    virtual void KillPartsOf(const void* /*target*/) {}
    // Returns to the start values, ready to be played again.
    void Rewind();

    // Including delay and all loops.
    double FullDuration() const;
    bool HasBegun() const { return _hasBegun; }
    // At its end; may play again as a part of a sequence.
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
    // Called once, when the delay is over.
    virtual void Begin() = 0;
    // Moves to a position within a loop, from 0 to 1.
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
    int _calls = 0;  // in progress; callbacks are released after the last one
    bool _hasBegun = false;
    bool _isFinished = false;
    bool _isOver = false;
    std::uint64_t _madeInFrame = 0;
    double _time = 0;
};

// All motions except the parts of sequences, which are moved by their sequence.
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

// Animates a value: `course` computes it from the start value and the share of the loop that has passed.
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

// Plays motions and calls functions on a common timeline.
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
        std::shared_ptr<Motion> motion;  // either this or `call`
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

    std::vector<Part> _parts;  // sorted by time
    float _lastStart = 0;
    float _time = 0;
};
