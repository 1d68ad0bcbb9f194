#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <initializer_list>
#include <memory>

// Thrown in a task whose wait was cancelled. It is its own kind of ending, so it is no std::exception: who
// handles failures lets it pass, and clean-up belongs into destructors.
struct Cancelled {};

// Tells those who hold it that they should stop. One made by default never does.
class CancellationToken {
public:
    CancellationToken() = default;

    bool IsCancelled() const;
    void ThrowIfCancelled() const;
    // Calls the handler when the token is cancelled, at once when it already is.
    [[nodiscard]] Subscription OnCancelled(std::function<void()> handler) const;

private:
    friend class CancellationSource;
    friend class Wait;
    struct State;
    explicit CancellationToken(std::shared_ptr<State> state) : _state(std::move(state)) {}

    std::shared_ptr<State> _state;
};

class CancellationSource {
public:
    CancellationSource();
    // Cancelled with any of the others, too.
    explicit CancellationSource(std::initializer_list<CancellationToken> others);

    CancellationToken Token() const { return CancellationToken(_state); }
    bool IsCancelled() const { return Token().IsCancelled(); }
    // Waits that listen to the token end in this frame; handlers are called at once.
    void Cancel();

private:
    std::shared_ptr<CancellationToken::State> _state;
};
