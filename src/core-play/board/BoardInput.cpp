/*
 * Counts the holds on dragging and remembers the frame in which the last one ended.
 */
#include "core-play/board/BoardInput.h"

#include "engine/core/Clock.h"

BoardInput::BoardInput() : _state(std::make_shared<State>()) {}

BoardInput::Hold BoardInput::HoldPieces() {
    const bool isFirst = ++_state->holds == 1;
    // The deleter shares ownership of the state, so a hold may outlive the BoardInput.
    const Hold hold(_state.get(), [state = _state](const void*) {
        if (--state->holds == 0) state->freedInFrame = Clock::Get().Frame();
    });
    if (isFirst) OnHeld();
    return hold;
}

bool BoardInput::IsHeld() const {
    return _state->holds > 0;
}

bool BoardInput::MayPickUp() const {
    return !IsHeld() && _state->freedInFrame != Clock::Get().Frame();
}
