/*
 * Tokens share one state with their source. Cancelling sets its flag, wakes the waits and then
 * calls the handlers, once. A linked source subscribes to other tokens and keeps these
 * subscriptions in its own state, so they end with it.
 */
#include "engine/core/Cancellation.h"

#include "engine/core/CancellationState.h"
#include "engine/core/Guard.h"
#include "engine/core/Scheduler.h"
#include "engine/core/Task.h"

bool CancellationToken::IsCancelled() const {
    return _state && _state->isCancelled;
}

void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled()) throw Cancelled{};
}

Subscription CancellationToken::OnCancelled(std::function<void()> handler) const {
    if (!_state) return {};
    if (!_state->isCancelled)
        return _state->onCancelled.Subscribe(
            [handler = std::move(handler)] { Guarded("Cancellation", handler); });
    handler();
    return {};
}

CancellationSource::CancellationSource() : _state(std::make_shared<CancellationToken::State>()) {}

CancellationSource::CancellationSource(std::initializer_list<CancellationToken> others)
    : CancellationSource() {
    // A strong pointer would form a cycle: the state owns the subscriptions, whose entries own the
    // handlers. If another token is already cancelled, the handler runs at once and the new source
    // starts out cancelled.
    const std::weak_ptr state = _state;
    for (const CancellationToken& other : others)
        _state->others.push_back(other.OnCancelled([state] {
            if (const auto alive = state.lock()) alive->Cancel();
        }));
}

void CancellationSource::Cancel() {
    const auto state = _state;  // a handler may destroy the source
    state->Cancel();
}

void CancellationToken::State::Cancel() {
    if (isCancelled) return;
    // Set before anything is called, so that a nested Cancel() returns at once.
    isCancelled = true;
    Scheduler::Get().Wake(waiting);
    onCancelled();
}
