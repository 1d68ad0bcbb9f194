/*
 * Books what a won progression level earns and leaves the season and chest results in the home
 * entry state. The level number must already have been advanced when Process() runs. The prize is
 * owed first, then wisdom, season and chest follow.
 */
#include "app/level-end/LevelEndRewardsProcessor.h"

#include "core-play/level/GameEndCommand.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "events/missions/DailyMissionsService.h"
#include "events/season/SeasonService.h"
#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "rewards/WinRewards.h"
#include "screens/home/HomeEntry.h"
#include "screens/home/WisdomService.h"

#include <bit>

// Guarded separately and reset first, so that a failure never leaves the results of an earlier win.
void LevelEndRewardsProcessor::Process(const GameEndCommand& command) {
    _home.results = {};
    if (command.mode != GameMode::LevelProgression) return;
    // The current level is already the next one: if it is 8, level 7 was won.
    const int wonLevel = _levels.GetCurrentLevelNumber() - 1;
    Guarded("WinPrize", [&] {
        _rewardHandler.Owe(PendingWinRewards::DebtOf(wonLevel), PrizeOfWin(_rewards, _modifiers));
    });
    if (IsLobbyOpen(_features)) _wisdom.Gain(wonLevel);  // home shows it
    Guarded("Season", [&] { _home.results.seasonMilestone = PaySeason(); });
    Guarded("LevelChest", [&] { _home.results.chest = FillChest(); });
}

SeasonMilestoneRewardFxModel LevelEndRewardsProcessor::PaySeason() {
    // Closes the season's count for this level; the wallet it returns decides below which
    // milestones are reached.
    const SeasonLevelOutcome outcome = _season.FinalizeSuccessfulLevel();
    const SeasonPassMilestoneProgress pass = _season.Pass();
    if (outcome.tokens > 0) {
        Log::Message("[Season] {} tokens in this level (worth {} coins), {} in all", outcome.tokens,
                     outcome.bonusCoins, outcome.wallet);
        // Levels without tokens are not counted.
        pass.CountLevelWithTokens();
    }
    // One bit for each claimed milestone: 0b101 means two claims, so the missions advance by 2.
    const std::uint32_t claims = pass.ClaimReached(outcome.wallet, _rewardHandler, _rewards);
    if (claims != 0)
        _missions.ReportProgress(DailyMissionType::ProgressSeasonPassMilestones, std::popcount(claims));
    return pass.MilestoneOf(claims);
}

LevelChestScreenModel LevelEndRewardsProcessor::FillChest() {
    // An empty model stands for no chest progress to show.
    if (!_features.IsOpen(FeatureIds::LevelChest)) return {};
    return _chest.ProcessWin(_levels.GetCurrentLevelNumber() - 1);
}
