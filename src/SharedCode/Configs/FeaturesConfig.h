#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/Record.h"
#include "framework/time/DateTime.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

struct FeatureConfigInfo {
    FeatureId id;
    int unlockLevel = 0;
    bool isEnabled = true;

    RECORD(FeatureConfigInfo, (id, 1), (unlockLevel, 2), (isEnabled, 3))
};

// The feature icons on either side of the home screen, top to bottom.
struct FeatureIconsConfig {
    std::optional<std::vector<FeatureId>> left;
    std::optional<std::vector<FeatureId>> right;

    RECORD(FeatureIconsConfig, (left, 1), (right, 2))
};

struct LobbyConfigInfo {
    std::shared_ptr<const FeatureIconsConfig> featureIcons;

    RECORD(LobbyConfigInfo, (featureIcons, 1))
};

struct CoffeeBreakConfig {
    bool enabled = false;
    int maxCoffees = 10;
    int initialValue = 0;
    RewardId rewardedRewardId;
    TimeSpan duration = 30min;  // of an ad-free break

    RECORD(CoffeeBreakConfig, (enabled, 1), (maxCoffees, 2), (initialValue, 3), (rewardedRewardId, 4),
           (duration, 5))
};

struct BeginnerBonusConfig {
    int targetNumberOfGames = 10;
    TimeSpan duration = 24h;
    RewardId rewardId;
    bool autoShowOnUnlock = false;
    bool autoShowOnComplete = false;
    RewardId failedRewardId;  // if time runs out before the target is reached

    RECORD(BeginnerBonusConfig, (targetNumberOfGames, 2), (duration, 3), (rewardId, 4), (autoShowOnUnlock, 5),
           (autoShowOnComplete, 6), (failedRewardId, 7))
};

// The slots of the daily reward pack, each a price and what it buys.
struct PackRewardConfig {
    std::optional<std::vector<PriceId>> packs{std::in_place};
    TimeSpan cooldown = 24h;

    RECORD(PackRewardConfig, (packs, 1), (cooldown, 2))
};

struct CollectEventTierInfo {
    int required = 0;  // collected pieces needed for the tier
    RewardId rewardId;

    RECORD(CollectEventTierInfo, (required, 1), (rewardId, 2))
};

struct CollectEventConfigInfo {
    CollectEventId id;
    int order = 0;
    std::optional<std::string> collectibleId;
    std::optional<std::string> currencyAssetId;
    TimeSpan duration = 5 * 24h;
    TimeSpan cooldown{};
    std::optional<std::vector<std::shared_ptr<const CollectEventTierInfo>>> tiers{std::in_place};

    RECORD(CollectEventConfigInfo, (id, 1), (order, 2), (collectibleId, 3), (currencyAssetId, 5),
           (duration, 6), (cooldown, 7), (tiers, 8))
};

// A reward that appears on the saga map every N levels.
struct SagaMapRewardInfo {
    SagaMapRewardId id;
    int everyNLevels = 0;
    RewardId rewardId;
    std::optional<std::string> nodeStyle;

    RECORD(SagaMapRewardInfo, (id, 1), (everyNLevels, 2), (rewardId, 3), (nodeStyle, 4))
};
