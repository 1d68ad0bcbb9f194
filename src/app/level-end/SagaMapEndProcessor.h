/*
 * Records a won progression level for the saga map and, where the home screen shows the road, owes
 * the reward of a chest behind that level. It reads the level number after the progression has
 * advanced, so it has to be registered behind that step.
 */
#pragma once

#include "app/level-end/GameEndSteps.h"
#include "core-play/level/GameEndCommand.h"
#include "events/saga/SagaMapPresenter.h"
#include "events/saga/SagaMapProgressState.h"
#include "events/saga/SagaMapRoad.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "rewards/RewardHandler.h"
#include "screens/home/HomeScreen.h"
#include "ui-framework/navigation/ViewVariants.h"

// Lets the saga map continue from the won level. The reward of a chest on the way is recorded as owed.
class SagaMapEndProcessor final : public IGameEndProcessStep {
public:
    SagaMapEndProcessor(ILevelProgressionService& levels, SagaMapProgressState& saga,
                        const SagaMapRoadBuilder& road, RewardHandler& rewardHandler,
                        const IVariantKeyProvider& variants, IFeaturesModel& features)
        : _levels(levels),
          _saga(saga),
          _road(road),
          _rewardHandler(rewardHandler),
          _variants(variants),
          _features(features) {}

    void Process(const GameEndCommand& command) override {
        if (command.mode != GameMode::LevelProgression) return;
        // With level 8 now current, the won level is 7.
        const int won = _levels.GetCurrentLevelNumber() - 1;
        // Remembered even if the lobby is closed or another home layout is in use; the conditions
        // below affect just the chest.
        _saga.Remember(won);
        // Without the road on the home screen, no chest debt is recorded.
        if (IsLobbyOpen(_features) && _variants.TryGetVariantKey(HomeLayoutKey) == HomeWithRoad)
            _rewardHandler.Owe(SagaMapPresenter::DebtOfChest(won), _road.RewardsAfter(won));
    }

private:
    ILevelProgressionService& _levels;
    SagaMapProgressState& _saga;
    const SagaMapRoadBuilder& _road;
    RewardHandler& _rewardHandler;
    const IVariantKeyProvider& _variants;
    IFeaturesModel& _features;
};
