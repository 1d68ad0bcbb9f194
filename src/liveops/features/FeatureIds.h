/*
 * Gives code one shared constant for each feature key that it looks up in the feature
 * configuration. The text, not the constant's name, has to match the configuration: Hook, for
 * instance, finds the entry "BoosterGrapplingHook", and a changed text makes the lookup miss.
 */
#pragma once

#include "SharedCode/Ids.h"

// The features of the game configuration.
namespace FeatureIds {

inline const FeatureId BeginnerBonus{"BeginnerBonus"};
inline const FeatureId Blaster{"BoosterBlaster"};
inline const FeatureId CoffeeBreak{"CoffeeBreak"};
inline const FeatureId CollectEvent{"CollectEvent"};
inline const FeatureId DailyMission{"DailyMission"};
inline const FeatureId DailyReward{"DailyReward"};
inline const FeatureId Hook{"BoosterGrapplingHook"};
inline const FeatureId LevelChest{"LegacyChestRewards"};
inline const FeatureId Lobby{"Lobby"};
inline const FeatureId LuckyWheel{"LuckyWheel"};
inline const FeatureId Magnet{"BoosterMagnet"};
inline const FeatureId RateUs{"RateUs"};
inline const FeatureId Season{"CollectionEventLegacy"};
inline const FeatureId WeeklyReward{"WeeklyReward"};

}  // namespace FeatureIds
