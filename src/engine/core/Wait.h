#pragma once

#include "engine/core/Cancellation.h"

#include <coroutine>
#include <exception>

class Wait;

// A place in a ring of waits, such as all that wait for one task. Leaves it when destroyed.
class WaitLink {
public:
    explicit WaitLink(Wait* wait = nullptr) : _wait(wait) {}
    WaitLink(const WaitLink&) = delete;
    WaitLink& operator=(const WaitLink&) = delete;
    ~WaitLink() { Leave(); }

    void EnterBefore(WaitLink& place);
    void Leave();
    // All that follow `ring` follow this link instead.
    void TakeOver(WaitLink& ring);

    bool IsAlone() const { return _after == this; }
    WaitLink& After() const { return *_after; }
    Wait* Waiting() const { return _wait; }

private:
    Wait* _wait;
    WaitLink* _before = this;
    WaitLink* _after = this;
};

// What a suspended coroutine waits for. It lives in the coroutine's own frame, so waiting allocates nothing.
class Wait {
public:
    explicit Wait(CancellationToken token = {}) : _token(std::move(token)) {}
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;

    bool await_ready() { return _token.IsCancelled() || IsOver(); }
    void await_suspend(std::coroutine_handle<> coroutine);
    void await_resume();

protected:
    ~Wait() = default;

    virtual bool IsOver() = 0;
    // Where this waits: a ring that somebody wakes, or the scheduler's, which asks IsOver() once a frame.
    virtual WaitLink& Ring();

private:
    friend class Scheduler;

    CancellationToken _token;
    std::coroutine_handle<> _coroutine;
    std::exception_ptr _error;
    WaitLink _place{this};
    WaitLink _cancellation{this};
};
