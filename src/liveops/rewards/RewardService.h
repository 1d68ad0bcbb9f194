#pragma once

#include "framework/config/IConfigProvider.h"
#include "liveops/rewards/RewardInfo.h"

struct SharedGameConfig;

// Resolves reward ids of the game configuration.
class RewardService {
public:
    explicit RewardService(IConfigProvider<SharedGameConfig>& gameConfig) : _gameConfig(gameConfig) {}

    // Empty while there is no configuration. Throws std::out_of_range for an unknown id.
    Rewards GetRewards(const RewardId& id) const;
    // Logs errors and returns no rewards instead of throwing, so callers can still grant others.
    Rewards GetRewardsOrNone(const RewardId& id) const;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
};
