#pragma once

#include "framework/config/IConfigProvider.h"
#include "liveops/rewards/RewardInfo.h"

struct SharedGameConfig;

// Tells what a reward id of the game configuration gives.
class RewardService {
public:
    explicit RewardService(IConfigProvider<SharedGameConfig>& gameConfig) : _gameConfig(gameConfig) {}

    // Nothing while there is no configuration. Throws std::out_of_range when it has no such id.
    Rewards GetRewards(const RewardId& id) const;
    // For those who owe the player more than this one: nothing, and a line in the log, when there is no such
    // id.
    Rewards GetRewardsOrNone(const RewardId& id) const;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
};
