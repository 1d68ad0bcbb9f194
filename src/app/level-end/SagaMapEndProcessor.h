#pragma once

#include "app/level-end/GameEndSteps.h"
#include "core-play/level/GameEndCommand.h"
#include "events/saga/SagaMapPresenter.h"
#include "events/saga/SagaMapProgressState.h"
#include "events/saga/SagaMapRoad.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "ui-framework/navigation/ViewVariants.h"

// The saga map leads on from the level that was won. A chest that stands there is owed from now on.
class SagaMapEndProcessor final : public IGameEndProcessStep {
public:
    SagaMapEndProcessor(ILevelProgressionService& levels, SagaMapProgressState& saga,
                        const SagaMapRoadBuilder& road, RewardHandler& rewardHandler,
                        const IVariantKeyProvider& variants)
        : _levels(levels), _saga(saga), _road(road), _rewardHandler(rewardHandler), _variants(variants) {}

    void Process(const GameEndCommand& command) override {
        if (command.mode != GameMode::LevelProgression) return;
        const int won = _levels.GetCurrentLevelNumber() - 1;
        _saga.Remember(won);
        const Rewards chest = _road.RewardsAfter(won);
        if (!chest.empty() && _variants.TryGetVariantKey("home_layout") == "saga")
            _rewardHandler.Owe(SagaMapPresenter::ChestDebt, chest);
    }

private:
    ILevelProgressionService& _levels;
    SagaMapProgressState& _saga;
    const SagaMapRoadBuilder& _road;
    RewardHandler& _rewardHandler;
    const IVariantKeyProvider& _variants;
};
