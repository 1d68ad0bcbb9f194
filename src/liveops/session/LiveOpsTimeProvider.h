#pragma once

#include "framework/time/ITimeProvider.h"
#include "liveops/session/SessionListeners.h"

class VantricClient;

// The clock that the game's rules go by: the backend's, as far as there has been a session. From then on it
// runs on the time since the game's start, so that turning the device's clock gains nothing.
class LiveOpsTimeProvider final : public ITimeProvider, public ISessionStartListener {
public:
    explicit LiveOpsTimeProvider(VantricClient& client);

    // In the device's time zone.
    DateTime Now() const override;
    void OnSessionStarted() override;

private:
    VantricClient& _client;
    DateTime _appStartTime;
    TimeSpan _timeDifference{};  // by how much the backend is ahead
};
