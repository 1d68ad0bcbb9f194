#pragma once

#include "SharedCode/Ids.h"

// Features of the game configuration that code asks for by name. Those of the boosters follow from
// BoosterType.
namespace FeatureIds {

inline const FeatureId BeginnerBonus{"BeginnerBonus"};
inline const FeatureId CoffeeBreak{"CoffeeBreak"};
inline const FeatureId CollectEvent{"CollectEvent"};
inline const FeatureId DailyMission{"DailyMission"};
inline const FeatureId DailyPack{"DailyReward"};
inline const FeatureId LevelChest{"LegacyChestRewards"};
inline const FeatureId Lobby{"Lobby"};
inline const FeatureId LuckyWheel{"LuckyWheel"};
inline const FeatureId RateUs{"RateUs"};
inline const FeatureId Season{"CollectionEventLegacy"};
inline const FeatureId WeeklyReward{"WeeklyReward"};

}  // namespace FeatureIds
