#pragma once

#include "engine/core/Wait.h"

class TaskPromise;

// Resumes the tasks that wait. Tasks never resume inside the call that woke them, only from here.
class Scheduler {
public:
    static Scheduler& Get();

    Scheduler() = default;
    Scheduler(const Scheduler&) = delete;
    Scheduler& operator=(const Scheduler&) = delete;
    ~Scheduler();

    // The frame's turn for tasks and tweens: waits that are over resume, then tweens move, then what they
    // woke resumes.
    void RunFrame();
    // Resumes what has been woken since, until nothing is left: after late updates, and after a scene's
    // objects were destroyed, so that the tasks cancelled by that run to their end.
    void ResumeWoken();

    // Wakes all waits of a ring; the urgent ones go on before any other.
    void Wake(WaitLink& ring, bool urgent = false);

private:
    friend class Wait;
    friend class TaskPromise;

    void Resume(Wait& wait);

    WaitLink _asked;                 // waits that are asked once a frame
    WaitLink _woken;                 // waits that are over
    TaskPromise* _newest = nullptr;  // all coroutines that have not ended
};
