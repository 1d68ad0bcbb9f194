#pragma once

#include "SharedCode/Ids.h"
#include "framework/Result.h"
#include "framework/config/IConfigProvider.h"
#include "framework/time/DateTime.h"

#include <string>
#include <vector>

struct SharedGameConfig;

struct CollectEventTierDefinition {
    int required = 0;  // collected pieces needed for the tier
    RewardId rewardId;
};

struct CollectEventDefinition {
    CollectEventId id;
    std::string collectibleId;
    std::string currencyAssetId;
    TimeSpan duration{};
    TimeSpan cooldown{};
    std::vector<CollectEventTierDefinition> tiers;
};

struct CollectEventConfigValues {
    std::vector<CollectEventDefinition> events;  // in the order in which they run
};

enum class CollectEventConfigError { ConfigIsNotAvailable = 1, NoEvents };
ENUM_NAMES(CollectEventConfigError, ConfigIsNotAvailable, NoEvents)

// The valid collect events of the game configuration; invalid ones are skipped.
class LiveOpsCollectEventConfigProvider {
public:
    explicit LiveOpsCollectEventConfigProvider(IConfigProvider<SharedGameConfig>& gameConfig)
        : _gameConfig(gameConfig) {}

    Result<CollectEventConfigValues, CollectEventConfigError> GetConfig() const;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
};
