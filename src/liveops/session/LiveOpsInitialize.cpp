/*
 * Starts a backend session, tells the listeners about its start and end, and connects again when
 * the client recommends it. The client reports back through the session delegate methods.
 */
#include "liveops/session/LiveOpsInitialize.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "liveops/session/SessionListenersService.h"

void LiveOpsInitialize::Initialize() {
    // The delegate has to be known before Connect(), whose results arrive through it.
    _client.Initialize(*this);
    StartSession();
}

void LiveOpsInitialize::Dispose() {
    _client.Deinitialize();
}

void LiveOpsInitialize::StartSession() {
    _askedAt = Clock::Get().RealTime();
    _client.Connect();
}

void LiveOpsInitialize::OnSessionStarted() {
    Log::Message("[LiveOpsInitialize] Session started");
    _listeners.SessionStarted();
    // Taken after the listeners ran, so their time is included: asked at 2.0 s and finished at
    // 3.25 s gives 1250 ms.
    const TimeSpan connectionTime =
        std::chrono::round<std::chrono::milliseconds>(FromSeconds(Clock::Get().RealTime() - _askedAt));
    _firstOutcome.Complete(FirstOutcome::Success({connectionTime}));
}

void LiveOpsInitialize::OnSessionLost(const ConnectionLost& event) {
    Stop("OnSessionLost", event);
}

void LiveOpsInitialize::OnFailedToStartSession(const ConnectionLost& event) {
    // Completed before Stop(), which may already begin the next attempt.
    _firstOutcome.Complete(FirstOutcome::Failure(event));
    Stop("OnFailedToStartSession", event);
}

void LiveOpsInitialize::Stop(std::string_view what, const ConnectionLost& event) {
    Log::Error("[LiveOpsInitialize] {}{}\nAuto Reconnect: {}", what, event.reason,
               TextOf(event.autoReconnectRecommended));
    _listeners.SessionStopped();
    // The client delays repeated attempts, so this can reconnect at once.
    if (event.autoReconnectRecommended) StartSession();
}
