/*
 * Keeps the two lists of session listeners and calls them when a start or stop is reported.
 * SessionListenerController adds the container's listeners to the lists and removes them again on
 * disposal. _isSessionActive lets a start listener that subscribes late catch up at once.
 */
#include "liveops/session/SessionListenersService.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/TypeName.h"

#include <algorithm>

// Returns whether the listener was new, so that Subscribe doesn't notify one that is already
// known.
template <class Listener>
static bool Add(std::vector<Listener*>& listeners, Listener& listener) {
    if (std::ranges::count(listeners, &listener) == 0) {
        listeners.push_back(&listener);
        return true;
    }
    Log::Error("[SessionListenersService] Subscribing twice ? {}", ClassName(listener));
    return false;
}

// A listener that throws doesn't stop the others.
template <class Listener>
static void NotifyAll(const std::vector<Listener*>& listeners, void (Listener::*event)()) {
    // Iterates over a copy, because a callback may subscribe or unsubscribe listeners. One removed
    // meanwhile is still called in this round.
    for (Listener* listener : std::vector(listeners))
        Guarded(ClassName(*listener), [&] { (listener->*event)(); });
}

void SessionListenersService::Subscribe(ISessionStartListener& listener) {
    if (Add(_startListeners, listener) && _isSessionActive) listener.OnSessionStarted();
}

void SessionListenersService::Subscribe(ISessionStoppedListener& listener) {
    Add(_stoppedListeners, listener);
}

void SessionListenersService::Unsubscribe(ISessionStartListener& listener) {
    std::erase(_startListeners, &listener);
}

void SessionListenersService::Unsubscribe(ISessionStoppedListener& listener) {
    std::erase(_stoppedListeners, &listener);
}

void SessionListenersService::SessionStarted() {
    // Set before notifying: a listener added by a callback isn't in the copy that NotifyAll goes
    // through, so Subscribe has to call it.
    _isSessionActive = true;
    NotifyAll(_startListeners, &ISessionStartListener::OnSessionStarted);
}

void SessionListenersService::SessionStopped() {
    _isSessionActive = false;
    NotifyAll(_stoppedListeners, &ISessionStoppedListener::OnSessionStopped);
}

void SessionListenerController::Initialize() {
    for (ISessionStartListener* listener : _startListeners) _service.Subscribe(*listener);
    for (ISessionStoppedListener* listener : _stoppedListeners) _service.Subscribe(*listener);
}

void SessionListenerController::Dispose() {
    for (ISessionStartListener* listener : _startListeners) _service.Unsubscribe(*listener);
    for (ISessionStoppedListener* listener : _stoppedListeners) _service.Unsubscribe(*listener);
}
