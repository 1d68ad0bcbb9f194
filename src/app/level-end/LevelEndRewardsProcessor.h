/*
 * Declares the process step that turns a won level into rewards. It pays through the reward
 * services, reads the level number from the progression and writes to the home entry state, from
 * which the results are shown later.
 */
#pragma once

#include "app/level-end/GameEndSteps.h"
#include "events/season/SeasonPassMilestoneProgress.h"

class DailyMissionsService;
class HomeScreenEntryState;
class IEndScreenRewardModifier;
class IFeaturesModel;
class ILevelProgressionService;
class LevelChestProgressService;
class RewardHandler;
class RewardService;
class SeasonService;
class WisdomService;
// The declaration is enough for a return type here; code that calls or defines FillChest() needs
// the full type.
struct LevelChestScreenModel;

// Grants the wisdom, season and chest rewards of a won level and keeps the results for the screens that show
// them. The level's own reward is recorded as owed.
class LevelEndRewardsProcessor final : public IGameEndProcessStep {
public:
    LevelEndRewardsProcessor(SeasonService& season, LevelChestProgressService& chest,
                             RewardHandler& rewardHandler, RewardService& rewards, IFeaturesModel& features,
                             ILevelProgressionService& levels, HomeScreenEntryState& home,
                             WisdomService& wisdom, DailyMissionsService& missions,
                             const std::vector<IEndScreenRewardModifier*>& modifiers)
        : _season(season),
          _chest(chest),
          _rewardHandler(rewardHandler),
          _rewards(rewards),
          _features(features),
          _levels(levels),
          _home(home),
          _wisdom(wisdom),
          _missions(missions),
          _modifiers(modifiers) {}

    // Must run after the step that advances the level, because the won level is taken as the
    // current number minus one.
    void Process(const GameEndCommand& command) override;

private:
    // Finishes the season's level and claims the milestones reached. Not repeatable for the same
    // win, as it also counts the level and reports mission progress.
    SeasonMilestoneRewardFxModel PaySeason();
    LevelChestScreenModel FillChest();

    SeasonService& _season;
    LevelChestProgressService& _chest;
    RewardHandler& _rewardHandler;
    RewardService& _rewards;
    IFeaturesModel& _features;
    ILevelProgressionService& _levels;
    HomeScreenEntryState& _home;
    WisdomService& _wisdom;
    DailyMissionsService& _missions;
    // A reference to a list owned elsewhere, which must outlive this step.
    const std::vector<IEndScreenRewardModifier*>& _modifiers;
};
