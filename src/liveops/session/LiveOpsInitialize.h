#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Task.h"
#include "framework/Result.h"
#include "framework/time/DateTime.h"
#include "outside/liveops/BackendLine.h"
#include "outside/liveops/VantricClient.h"

class SessionListenersService;

// Keeps the game connected to the backend and provides the outcome of the first attempt.
class LiveOpsInitialize final : public IInitializable, public IDisposable, public ISessionDelegate {
public:
    struct InitializeSuccess {
        TimeSpan connectionTime{};  // measured from the latest attempt
    };
    using FirstOutcome = Result<InitializeSuccess, ConnectionLost>;

    LiveOpsInitialize(VantricClient& client, SessionListenersService& listeners)
        : _client(client), _listeners(listeners) {}

    // Completes with the first attempt to connect. Later attempts don't change it.
    Task<FirstOutcome> GetFirstOutcome() const { return _firstOutcome; }

    void Initialize() override;
    void Dispose() override;

private:
    void OnSessionStarted() override;
    void OnSessionLost(const ConnectionLost& event) override;
    void OnFailedToStartSession(const ConnectionLost& event) override;

    void StartSession();
    void Stop(std::string_view what, const ConnectionLost& event);

    VantricClient& _client;
    SessionListenersService& _listeners;
    Completion<FirstOutcome> _firstOutcome;
    double _askedAt = 0;  // in real time
};
