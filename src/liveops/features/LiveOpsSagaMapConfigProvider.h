#pragma once

#include "SharedCode/Ids.h"
#include "framework/config/IConfigProvider.h"

#include <optional>
#include <string>
#include <vector>

struct SharedGameConfig;

struct SagaMapRewardRule {
    int everyNLevels = 0;
    RewardId rewardId;
    std::string nodeStyle;  // appearance of the reward on the map
};

struct SagaMapConfigValues {
    std::vector<SagaMapRewardRule> rules;  // the rarest first

    bool HasRewardLevels() const { return !rules.empty(); }
    // If several rules apply, the rarest one wins. Null for a level without a reward.
    const SagaMapRewardRule* TryGetRule(int levelNumber) const;
};

// Which levels of the saga map carry a reward.
class LiveOpsSagaMapConfigProvider {
public:
    explicit LiveOpsSagaMapConfigProvider(IConfigProvider<SharedGameConfig>& gameConfig)
        : _gameConfig(gameConfig) {}

    // None while there is no game configuration.
    std::optional<SagaMapConfigValues> TryGetConfig() const;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
};
