/*
 * Gathers the settings and libraries that client and backend share into one structure.
 * GameConfigArchive walks the RECORD list of SharedGameConfig and reads or writes one entry for
 * each member. Items refer to items of other libraries by id, such as a price to its rewards, so
 * code follows a link with Find, which may give null, or At, which throws.
 */
#pragma once

#include "SharedCode/Configs/ConfigLibrary.h"
#include "SharedCode/Configs/EconomyConfig.h"
#include "SharedCode/Configs/FeaturesConfig.h"
#include "SharedCode/Configs/GeneralConfig.h"
#include "SharedCode/Configs/NotificationsConfig.h"
#include "SharedCode/LevelProgression.h"
#include "SharedCode/PlayerSegments.h"

struct LanguageInfo {
    // First in RECORD, which makes it the key of the `languages` library.
    LanguageId languageId;
    std::optional<std::string> displayName;

    RECORD(LanguageInfo, (languageId, 1), (displayName, 2))
};

// Game configuration for both client and backend, built from the sheets of content/config/ and immutable once
// loaded. Each member is one entry: a single record or a library. Libraries initialised with {{}} start
// empty, the others unset.
struct SharedGameConfig {
    AdsConfig adsConfig;
    GeneralConfig general;
    CoffeeBreakConfig coffeeBreakConfig;
    BeginnerBonusConfig beginnerBonusConfig;
    PackRewardConfig packRewardConfig;
    // The entry is required, but it may itself say that the library is unset, so a successful load
    // does not prove that IsSet is true.
    ConfigLibrary<CurrencyConfigInfo> currencies;
    ConfigLibrary<BundleConfigInfo> bundleConfig;
    ConfigLibrary<RewardsConfigInfo> rewardsConfig;
    // The entry is optional. Without it the library stays empty: Find gives null and loops do
    // nothing.
    ConfigLibrary<PriceConfigInfo> pricesConfig{{}};
    ConfigLibrary<InAppProductInfo> inAppProducts{{}};
    PushNotificationGlobalRules notificationRules;
    ConfigLibrary<PushNotificationTypeInfo> notificationTypes{{}};
    ConfigLibrary<LanguageInfo> languages;
    ConfigLibrary<PlayerSegmentInfo> playerSegments;
    ConfigLibrary<FeatureConfigInfo> featuresConfig{{}};
    LobbyConfigInfo lobbyConfig;
    ConfigLibrary<LevelProgressionConfig> levelProgression{{}};
    ConfigLibrary<SagaMapRewardInfo> sagaMapRewards{{}};
    ConfigLibrary<CollectEventConfigInfo> collectEvents{{}};

    // The quoted names are the keys in the archive and can differ from the member names:
    // `coffeeBreakConfig` is stored as "CoffeeBreak". After a rename, older archives no longer
    // match: a required entry then throws, while an optional one silently falls back to its
    // defaults.
    RECORD(SharedGameConfig, (adsConfig, "AdsConfig"), (general, "General"),
           (coffeeBreakConfig, "CoffeeBreak"), (beginnerBonusConfig, "BeginnerBonus"),
           (packRewardConfig, "PackReward"), (currencies, "Currencies", InArchive{}),
           (bundleConfig, "BundleConfig", InArchive{}), (rewardsConfig, "RewardsConfig", InArchive{}),
           (pricesConfig, "PricesConfig"), (inAppProducts, "InAppProducts"),
           (notificationRules, "NotificationRules"), (notificationTypes, "NotificationTypes"),
           (languages, "Languages", InArchive{}), (playerSegments, "PlayerSegments", InArchive{}),
           (featuresConfig, "FeaturesConfig"), (lobbyConfig, "LobbyConfig"),
           (levelProgression, "LevelProgression"), (sagaMapRewards, "SagaMapRewards"),
           (collectEvents, "CollectEvents"))
};
