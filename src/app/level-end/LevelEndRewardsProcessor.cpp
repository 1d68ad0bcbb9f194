#include "app/level-end/LevelEndRewardsProcessor.h"

#include "core-play/level/GameEndCommand.h"
#include "engine/core/Log.h"
#include "events/season/SeasonService.h"

void LevelEndRewardsProcessor::Process(const GameEndCommand& command) {
    if (command.mode == GameMode::LevelProgression) PaySeason();
}

void LevelEndRewardsProcessor::PaySeason() {
    const SeasonLevelOutcome outcome = _season.FinishLevel();
    const SeasonPass pass = _season.Pass();
    if (outcome.tokens > 0) {
        Log::Message("[Season] {} tokens in this level (worth {} coins), {} in all", outcome.tokens,
                     outcome.bonusCoins, outcome.wallet);
        pass.CountLevelWithTokens();
    }
    _seasonMilestone = pass.MilestoneOf(pass.ClaimReached(outcome.wallet, _rewardHandler, _rewards));
}
