#include "liveops/session/LiveOpsTimeProvider.h"

#include "engine/core/Clock.h"
#include "outside/liveops/VantricClient.h"

static TimeSpan TimeSinceStart() {
    return std::chrono::round<std::chrono::milliseconds>(FromSeconds(Clock::Get().RealTime()));
}

// Until the first session, the clock is ahead by the time between the game's start and this constructor.
LiveOpsTimeProvider::LiveOpsTimeProvider(VantricClient& client)
    : _client(client), _appStartTime(DateTime::UtcNow()), _utcOffset(Clock::Get().UtcOffset()) {}

DateTime LiveOpsTimeProvider::Now() const {
    const DateTime shown = _appStartTime + TimeSinceStart() + _timeDifference + _utcOffset;
    return DateTime(shown.Ticks(), DateTime::Kind::Local);
}

void LiveOpsTimeProvider::OnSessionStarted() {
    const PlayerModel* const player = _client.GetPlayerModel();
    if (!player) return;
    _timeDifference = player->CurrentTime() - (_appStartTime + TimeSinceStart());
    _utcOffset = player->utcOffset;
}
