/*
 * Describes the reward pack as plain values, so that its users need neither the price entries nor
 * their types. GetConfig reads the game configuration anew on each call and returns a copy, which
 * later configuration changes don't touch.
 */
#pragma once

#include "SharedCode/Ids.h"
#include "framework/Result.h"
#include "framework/config/IConfigProvider.h"
#include "framework/time/DateTime.h"

#include <vector>

struct SharedGameConfig;

struct PackRewardSlotValues {
    // Comes unchecked from the price entry, so test it before granting a reward.
    RewardId rewardId;  // can be empty
    bool isFree = false;
};

struct PackRewardConfigValues {
    std::vector<PackRewardSlotValues> packs;
    TimeSpan cooldown{};
};

enum class PackRewardConfigError { ConfigIsNotAvailable = 1, ConfigIsEmpty, PriceNotFound };
ENUM_NAMES(PackRewardConfigError, ConfigIsNotAvailable, ConfigIsEmpty, PriceNotFound)

// The slots of the daily reward pack.
class LiveOpsPackRewardConfigProvider {
public:
    explicit LiveOpsPackRewardConfigProvider(IConfigProvider<SharedGameConfig>& gameConfig)
        : _gameConfig(gameConfig) {}

    Result<PackRewardConfigValues, PackRewardConfigError> GetConfig() const;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
};
