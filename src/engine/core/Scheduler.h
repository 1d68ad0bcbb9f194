#pragma once

#include "engine/core/Wait.h"

class TaskPromise;

// Resumes waiting tasks. A task never resumes inside the call that woke it.
class Scheduler {
public:
    static Scheduler& Get();

    Scheduler() = default;
    Scheduler(const Scheduler&) = delete;
    Scheduler& operator=(const Scheduler&) = delete;
    ~Scheduler();

    // Called once per frame: resumes finished waits, moves the tweens, then resumes the tasks that they woke.
    void RunFrame();
    // Resumes woken tasks until none is left. Called after late updates, and after a scene is destroyed so
    // that its cancelled tasks can end.
    void ResumeWoken();

    // Wakes all waits in a ring. Urgent ones resume before all others.
    void Wake(WaitLink& ring, bool urgent = false);

private:
    friend class Wait;
    friend class TaskPromise;

    void Resume(Wait& wait);

    WaitLink _asked;                 // polled once per frame
    WaitLink _woken;                 // ready to resume
    TaskPromise* _newest = nullptr;  // head of the list of unfinished coroutines
};
