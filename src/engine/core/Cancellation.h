#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <initializer_list>
#include <memory>

// Thrown out of a cancelled wait. Not a std::exception, so that error handlers let it pass; clean-up belongs
// in destructors.
struct Cancelled {};

// Signals its holders to stop. A default-constructed token is never cancelled.
class CancellationToken {
public:
    CancellationToken() = default;

    bool IsCancelled() const;
    void ThrowIfCancelled() const;
    // Calls the handler on cancellation, or at once if the token is already cancelled.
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
    // A linked source, which is also cancelled when any of the other tokens is.
    explicit CancellationSource(std::initializer_list<CancellationToken> others);

    CancellationToken Token() const { return CancellationToken(_state); }
    bool IsCancelled() const { return Token().IsCancelled(); }
    // Handlers are called synchronously; waits on the token end in the same frame.
    void Cancel();

private:
    std::shared_ptr<CancellationToken::State> _state;
};
