#include "events/missions/DailyMissionsConfig.h"

bool DailyMissionDefinition::Counts(DailyMissionType event, const DailyMissionParam& about) const {
    if (event != type) return false;
    switch (type) {
        case DailyMissionType::CollectBallsOfColor:
        case DailyMissionType::ClosePiecesOfColor:
            return about.color == detail.color;
        case DailyMissionType::CompleteLevelUnderTime:
            return about.number >= 1 && about.number <= std::max(detail.number, 1);
        case DailyMissionType::UseBoosters:
            return !detail.booster || about.booster == detail.booster;
        case DailyMissionType::MakeCombo:
            return about.number >= std::max(detail.number, 2);
        default:
            return true;
    }
}

const DailyMissionDefinition* DailyMissionsConfig::Find(std::string_view id) const {
    const auto found = std::ranges::find(missions, id, &DailyMissionDefinition::id);
    return id.empty() || found == missions.end() ? nullptr : &*found;
}

// A day's ten missions take about fifteen won levels, each with some 14 balls, one or two of a given colour,
// and 6 pieces. A day needs three missions of 5 points, five of 10, one of 15 and one of 20. The last chest
// takes all of them, so each can be done on any day: none requires spending coins, as players with boosters
// left can't buy any, or a season's prize, as a season may be complete.
DailyMissionsConfig GameDailyMissions() {
    using enum DailyMissionType;
    using enum ElementColor;
    return {
        .missions =
            {
                {"mission.come_back", OpenAppToday, 1, 5},
                {"mission.pause", OpenPauseMenu, 1, 5},
                {"mission.season", OpenSeasonPassScreen, 1, 5},
                {"mission.wheel", OpenLuckyWheelScreen, 1, 5},
                {"mission.spin", SpinLuckyWheel, 1, 5},
                {"mission.play", PlayMatches, 3, 5},
                {"mission.play_minutes", PlayTimeMinutes, 8, 5},
                {"mission.win_few", CompleteLevels, 2, 5},
                {"mission.balls_few", CollectBallsAnyColor, 40, 5},
                {"mission.pieces_few", ClosePiecesAnyColor, 15, 5},

                {"mission.win", CompleteLevels, 6, 10},
                {"mission.balls", CollectBallsAnyColor, 120, 10},
                {"mission.balls_red", CollectBallsOfColor, 10, 10, {.color = Red}},
                {"mission.balls_blue", CollectBallsOfColor, 10, 10, {.color = Blue}},
                {"mission.pieces", ClosePiecesAnyColor, 50, 10},
                {"mission.pieces_yellow", ClosePiecesOfColor, 5, 10, {.color = Yellow}},
                {"mission.earn_coins", EarnCoins, 80, 10},
                {"mission.boosters", UseBoosters, 2, 10},
                {"mission.combos", MakeCombo, 20, 10, {.number = 3}},
                {"mission.chest", ProgressLevelChest, 6, 10},
                {"mission.no_restart", BeatLevelWithoutRestart, 5, 10},

                {"mission.no_boosters", BeatLevelsWithoutBoosters, 6, 15},
                {"mission.quick", CompleteLevelUnderTime, 4, 15, {.number = 60}},
                {"mission.balls_yellow", CollectBallsOfColor, 15, 15, {.color = Yellow}},

                {"mission.first_try", BeatLevelsOnFirstTry, 10, 20},
                {"mission.row", BeatLevelsInRowWithoutRestart, 5, 20},
                {"mission.others", CompleteOtherMissionsToday, 7, 20},
            },
        .chests =
            {
                {.points = 20,
                 .variants = {{RewardId("missions_1_coins"), 4}, {RewardId("missions_1_magnet")}}},
                {.points = 50,
                 .variants = {{RewardId("missions_2_coins"), 4}, {RewardId("missions_2_hook")}}},
                {.points = 100,
                 .variants = {{RewardId("missions_3_magnets")}, {RewardId("missions_3_hooks")}}},
            },
    };
}
