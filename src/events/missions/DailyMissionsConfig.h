#pragma once

#include "SharedCode/Ids.h"
#include "boosters/BoosterType.h"
#include "core-play/model/ElementColor.h"

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Kinds of mission goals. Most add up the reported amounts; those marked "most" keep the highest value.
enum class DailyMissionType {
    CollectBallsAnyColor,
    CollectBallsOfColor,
    CompleteLevels,
    CompleteLevelUnderTime,  // within `number` seconds
    EarnCoins,
    SpendCoins,
    UseBoosters,
    WatchAds,
    MakeCombo,  // of at least `number` balls
    PlayMatches,
    ReachLevel,
    OpenAppToday,
    ClaimDailyReward,
    SpinLuckyWheel,
    OpenLuckyWheelScreen,
    OpenSeasonPassScreen,  // or the collect event's popup
    OpenLevelChestScreen,
    OpenPauseMenu,
    ProgressLevelChest,
    ProgressSeasonPassMilestones,  // or tiers of the collect event
    ClosePiecesAnyColor,
    ClosePiecesOfColor,
    CloseSameColorPiecesMax,  // most
    ClosePiecesInOneLevel,    // most
    CollectStars,
    PlayTimeMinutes,
    BeatLevelWithoutRestart,
    BeatLevelsOnFirstTry,
    BeatLevelsWithoutBoosters,
    BeatLevelsInRowWithoutRestart,  // most
    BeatLevelsWithoutFails,
    BeatLevelsWithStarEach,
    BeatLevelsUsingOnlyOneBooster,
    BeatLevelsNoBoostersNoRestart,
    UseAllBoosterTypesInOneLevel,
    UseAllBoosterTypesToday,
    UseDifferentBoosterTypesInLevel,  // most
    BuyBoostersWithCoins,
    ClaimDailyRewardStreakDays,    // most
    EatBallsInOneLevel,            // most
    EatSameColourBallsInOneLevel,  // most
    EatSameColourBallsInRow,       // most
    EatColorsInOneLevel,           // most
    EatColorsToday,                // most
    CompleteOtherMissionsToday,
};

// Extra conditions of a mission, matched against the details of a reported event.
struct DailyMissionParam {
    ElementColor color = ElementColor::Cyan;
    std::optional<BoosterType> booster = std::nullopt;  // unset in a mission: any booster counts
    int number = 0;                                     // seconds, the size of a combo, or a level
};

struct DailyMissionDefinition {
    std::string id;  // also the key of its text, where {0} is the amount
    DailyMissionType type = DailyMissionType::CollectBallsAnyColor;
    int amount = 1;
    int points = 10;
    DailyMissionParam detail{};

    int Target() const { return std::max(amount, 1); }
    bool Counts(DailyMissionType event, const DailyMissionParam& about) const;
};

// A chest that opens at a number of points. Its contents are drawn anew each day.
struct MilestonePool {
    struct Variant {
        RewardId reward;
        float weight = 1;
    };
    int points = 0;
    std::vector<Variant> variants;
    int variantsInside = 1;
    bool allowsDuplicates = false;
};

struct DailyMissionsConfig {
    std::vector<DailyMissionDefinition> missions;
    int missionsPerDay = 10;
    int seedSalt = 0;  // changes the daily selection
    std::vector<MilestonePool> chests;

    const DailyMissionDefinition* Find(std::string_view id) const;
};

DailyMissionsConfig GameDailyMissions();
