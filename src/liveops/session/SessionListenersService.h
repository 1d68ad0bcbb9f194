#pragma once

#include "engine/container/EntryPoints.h"
#include "liveops/session/SessionListeners.h"

#include <vector>

// Tells everyone who has subscribed, in that order, that a backend session has started or stopped.
class SessionListenersService {
public:
    // Who comes while a session runs hears of it at once.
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
