#pragma once

#include "SharedCode/Messages.h"
#include "framework/Result.h"

struct JourneyConfigInfo;
struct PlayerModel;
struct ServerGameConfig;

// Leads players from one journey to the next, in their configured order.
class BackendJourneys {
public:
    explicit BackendJourneys(std::shared_ptr<const ServerGameConfig> config) : _config(std::move(config)) {}

    JourneyCanActivateResponse Answer(const JourneyCanActivateRequest& request,
                                      const PlayerModel& player) const;
    // Starts the journey unless something stands against it.
    JourneyActivateResponse Answer(const JourneyActivateRequest& request, PlayerModel& player) const;

private:
    using Next = Result<std::shared_ptr<const JourneyConfigInfo>, JourneyActivationFailure>;

    Next NextAfter(const JourneyConfigId& active, const PlayerModel& player) const;
    JourneyData DataOf(const JourneyConfigInfo& journey, DateTime start) const;

    std::shared_ptr<const ServerGameConfig> _config;
};
