#include "engine/core/Scheduler.h"

#include "engine/core/Motion.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Task.h"

#include <vector>

Scheduler& Scheduler::Get() {
    static ProcessWide<Scheduler> scheduler;
    return *scheduler;
}

// Destroys all suspended coroutines. Their owners are released last, because the locals of one coroutine may
// refer to the owner of another.
Scheduler::~Scheduler() {
    std::vector<std::shared_ptr<void>> owners;
    while (_newest) {
        owners.push_back(std::move(_newest->_owner));
        _newest->_coroutine.destroy();
    }
}

void Scheduler::Wake(WaitLink& ring, bool urgent) {
    WaitLink woken;
    woken.TakeOver(ring);
    WaitLink& place = urgent ? _woken.After() : _woken;
    while (!woken.IsAlone()) {
        WaitLink& link = woken.After();  // the wait's place, or its link to a token
        link.Leave();
        link.Waiting()->_place.EnterBefore(place);
    }
}

void Scheduler::ResumeWoken() {
    while (!_woken.IsAlone()) Resume(*_woken.After().Waiting());
}

void Scheduler::Resume(Wait& wait) {
    wait._place.Leave();
    wait._cancellation.Leave();
    wait._coroutine.resume();
}

void Scheduler::RunFrame() {
    ResumeWoken();
    WaitLink asked;
    asked.TakeOver(_asked);
    while (!asked.IsAlone()) {
        Wait& wait = *asked.After().Waiting();
        bool isOver = true;
        try {
            isOver = wait.IsOver();
        } catch (...) {
            wait._error = std::current_exception();
        }
        if (isOver)
            Resume(wait);
        else
            wait._place.EnterBefore(_asked);
        ResumeWoken();
    }
    Motions::Get().MoveAll();
    ResumeWoken();
}
