#include "liveops/session/LiveOpsTimeProvider.h"

#include "engine/core/Clock.h"
#include "outside/liveops/VantricClient.h"

static TimeSpan TimeSinceStart() {
    return std::chrono::round<std::chrono::milliseconds>(FromSeconds(Clock::Get().RealTime()));
}

// Until the first session, the clock is ahead by the time between the game's start and this constructor.
LiveOpsTimeProvider::LiveOpsTimeProvider(VantricClient& client)
    : _client(client), _appStartTime(DateTime::UtcNow()) {}

DateTime LiveOpsTimeProvider::Now() const {
    const DateTime shown = _appStartTime + TimeSinceStart() + _timeDifference + Clock::Get().UtcOffset();
    return DateTime(shown.Ticks(), DateTime::Kind::Local);
}

void LiveOpsTimeProvider::OnSessionStarted() {
    if (const PlayerModel* player = _client.GetPlayerModel())
        _timeDifference = player->CurrentTime() - (_appStartTime + TimeSinceStart());
}
