#pragma once

#include "SharedCode/Messages.h"
#include "framework/Result.h"

struct JourneyConfigInfo;
struct PlayerModel;
struct ServerGameConfig;

// Selects each player's next journey, in the configured order.
class BackendJourneys {
public:
    explicit BackendJourneys(std::shared_ptr<const ServerGameConfig> config) : _config(std::move(config)) {}

    JourneyCanActivateResponse Answer(const JourneyCanActivateRequest& request,
                                      const PlayerModel& player) const;
    // Starts the next journey if the player may activate it.
    JourneyActivateResponse Answer(const JourneyActivateRequest& request, PlayerModel& player) const;

private:
    using Next = Result<std::shared_ptr<const JourneyConfigInfo>, JourneyActivationFailure>;

    Next NextAfter(const JourneyConfigId& active, const PlayerModel& player) const;
    JourneyData DataOf(const JourneyConfigInfo& journey, DateTime start) const;

    std::shared_ptr<const ServerGameConfig> _config;
};
