#pragma once

#include "engine/container/EntryPoints.h"
#include "liveops/session/SessionListeners.h"

#include <vector>

// Notifies listeners, in order of subscription, when a backend session starts or stops.
class SessionListenersService {
public:
    // Notifies the listener immediately if a session is active.
    void Subscribe(ISessionStartListener& listener);
    void Subscribe(ISessionStoppedListener& listener);
    void Unsubscribe(ISessionStartListener& listener);
    void Unsubscribe(ISessionStoppedListener& listener);

    void SessionStarted();
    void SessionStopped();

private:
    std::vector<ISessionStartListener*> _startListeners;
    std::vector<ISessionStoppedListener*> _stoppedListeners;
    bool _isSessionActive = false;
};

// Subscribes all listeners of the container, in the order of their registration.
class SessionListenerController final : public IInitializable, public IDisposable {
public:
    SessionListenerController(SessionListenersService& service,
                              const std::vector<ISessionStartListener*>& startListeners,
                              const std::vector<ISessionStoppedListener*>& stoppedListeners)
        : _service(service), _startListeners(startListeners), _stoppedListeners(stoppedListeners) {}

    void Initialize() override;
    void Dispose() override;

private:
    SessionListenersService& _service;
    const std::vector<ISessionStartListener*>& _startListeners;
    const std::vector<ISessionStoppedListener*>& _stoppedListeners;
};
