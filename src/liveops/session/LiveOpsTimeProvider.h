#pragma once

#include "framework/time/ITimeProvider.h"
#include "liveops/session/SessionListeners.h"

class VantricClient;

// The clock for game rules, synchronised with the backend at every session start. It advances with the time
// since the game's start, so changing the device clock while playing has no effect.
class LiveOpsTimeProvider final : public ITimeProvider, public ISessionStartListener {
public:
    explicit LiveOpsTimeProvider(VantricClient& client);

    // In the player's time zone as the backend knows it; before the first session in the device's.
    DateTime Now() const override;
    void OnSessionStarted() override;

private:
    VantricClient& _client;
    DateTime _appStartTime;
    TimeSpan _timeDifference{};  // by how much the backend is ahead
    TimeSpan _utcOffset;
};
