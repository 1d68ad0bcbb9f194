#pragma once

#include "SharedCode/Ids.h"
#include "boosters/BoosterType.h"
#include "core-play/model/ElementColor.h"

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a mission can ask for. Most kinds add up what is reported. Those marked with "most" keep the highest
// value that was reached.
enum class DailyMissionType {
    CollectBallsAnyColor,
    CollectBallsOfColor,
    CompleteLevels,
    CompleteLevelUnderTime,  // within so many seconds
    EarnCoins,
    SpendCoins,
    UseBoosters,
    WatchAds,
    MakeCombo,  // of at least this size
    PlayMatches,
    ReachLevel,
    OpenAppToday,
    ClaimDailyReward,
    SpinLuckyWheel,
    OpenLuckyWheelScreen,
    OpenSeasonPassScreen,  // or that of the collect event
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

// What some kinds of missions ask for beside an amount, and what is told of an event to match it.
struct DailyMissionDetail {
    ElementColor color = ElementColor::Cyan;
    std::optional<BoosterType> booster = std::nullopt;  // a mission without one takes any
    int number = 0;                                     // seconds, the size of a combo, or a level
};

struct DailyMissionDefinition {
    std::string id;  // the term of its text, too: {0} is the amount
    DailyMissionType type = DailyMissionType::CollectBallsAnyColor;
    int amount = 1;
    int points = 10;
    DailyMissionDetail detail{};

    int Target() const { return std::max(amount, 1); }
    bool Counts(DailyMissionType event, const DailyMissionDetail& about) const;
};

// A chest that a number of points opens. What is in it is drawn anew each day.
struct DailyMissionsChest {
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
    int seedSalt = 0;  // another one gives other missions on the same day
    std::vector<DailyMissionsChest> chests;

    const DailyMissionDefinition* Find(std::string_view id) const;
};

DailyMissionsConfig GameDailyMissions();
