/*
 * Links waiting coroutines into rings, whose heads belong to what they wait for. A suspended wait
 * enters one ring for its result and, if its token has a state, another for cancellation, so
 * either can find it.
 */
#include "engine/core/Wait.h"

#include "engine/core/CancellationState.h"
#include "engine/core/Scheduler.h"

void WaitLink::EnterBefore(WaitLink& place) {
    // A link is in one ring at a time. Entering before the head means joining at the end, which
    // keeps the waits in order of arrival.
    Leave();
    _before = place._before;
    _after = &place;
    _before->_after = _after->_before = this;
}

void WaitLink::Leave() {
    _before->_after = _after;
    _after->_before = _before;
    _before = _after = this;
}

void WaitLink::TakeOver(WaitLink& ring) {
    if (ring.IsAlone()) return;
    // This link needs its place next to the old head before that leaves, or it would lose the
    // waits.
    EnterBefore(ring);
    ring.Leave();
}

void Wait::await_suspend(std::coroutine_handle<> coroutine) {
    _coroutine = coroutine;
    _place.EnterBefore(Ring());
    if (_token._state) _cancellation.EnterBefore(_token._state->waiting);
}

void Wait::await_resume() {
    // A stored error takes precedence over a cancelled token.
    if (_error) std::rethrow_exception(_error);
    _token.ThrowIfCancelled();
}

WaitLink& Wait::Ring() {
    return Scheduler::Get()._asked;
}
