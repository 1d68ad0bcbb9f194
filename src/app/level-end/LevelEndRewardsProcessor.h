#pragma once

#include "app/level-end/GameEndSteps.h"
#include "events/season/SeasonPass.h"

class RewardHandler;
class RewardService;
class SeasonService;

// Pays what a won level brings beside its own reward, and keeps it for the screens that show it.
class LevelEndRewardsProcessor final : public IGameEndProcessStep {
public:
    LevelEndRewardsProcessor(SeasonService& season, RewardHandler& rewardHandler, RewardService& rewards)
        : _season(season), _rewardHandler(rewardHandler), _rewards(rewards) {}

    void Process(const GameEndCommand& command) override;

    // Of the last won level.
    const SeasonMilestone& GetSeasonMilestone() const { return _seasonMilestone; }

private:
    void PaySeason();

    SeasonService& _season;
    RewardHandler& _rewardHandler;
    RewardService& _rewards;
    SeasonMilestone _seasonMilestone;
};
