#pragma once

#include "engine/core/Cancellation.h"

#include <coroutine>
#include <exception>

class Wait;

// A node in an intrusive ring of waits, such as all waits for one task. Removes itself when destroyed.
class WaitLink {
public:
    explicit WaitLink(Wait* wait = nullptr) : _wait(wait) {}
    WaitLink(const WaitLink&) = delete;
    WaitLink& operator=(const WaitLink&) = delete;
    ~WaitLink() { Leave(); }

    void EnterBefore(WaitLink& place);
    void Leave();
    // Takes the place of `ring` as the head of its waits, which leaves `ring` empty.
    void TakeOver(WaitLink& ring);

    bool IsAlone() const { return _after == this; }
    WaitLink& After() const { return *_after; }
    Wait* Waiting() const { return _wait; }

private:
    Wait* _wait;
    WaitLink* _before = this;
    WaitLink* _after = this;
};

// Base of all awaitables. It lives in the frame of the waiting coroutine, so waiting allocates nothing.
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
    // The ring that wakes this wait. By default the scheduler's, which polls IsOver() once per frame.
    virtual WaitLink& Ring();

private:
    friend class Scheduler;

    CancellationToken _token;
    std::coroutine_handle<> _coroutine;
    std::exception_ptr _error;
    WaitLink _place{this};
    WaitLink _cancellation{this};
};
