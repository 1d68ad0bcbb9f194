#pragma once

#include "framework/config/IConfigProvider.h"
#include "liveops/rewards/RewardInfo.h"

#include <fmt/core.h>

struct SharedGameConfig;

// Resolves reward ids of the game configuration.
class RewardService {
public:
    explicit RewardService(IConfigProvider<SharedGameConfig>& gameConfig) : _gameConfig(gameConfig) {}

    // Empty while there is no configuration. Throws std::out_of_range for an unknown id.
    Rewards GetRewards(const RewardId& id) const;
    // Returns no rewards instead of throwing, so callers can still grant others. `error` is the log line,
    // with the id and the reason.
    Rewards GetRewardsOrNone(const RewardId& id,
                             fmt::format_string<const std::string&, const char*> error =
                                 "[RewardService] Reward id '{}' is not in the rewards config. {}") const;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
};
