#pragma once

#include "app/level-end/GameEndSteps.h"
#include "core-play/level/GameEndCommand.h"
#include "events/saga/SagaMapProgressState.h"
#include "liveops/levels/ILevelProgressionService.h"

// The saga map leads on from the level that was won.
class SagaMapEndProcessor final : public IGameEndProcessStep {
public:
    SagaMapEndProcessor(ILevelProgressionService& levels, SagaMapProgressState& saga)
        : _levels(levels), _saga(saga) {}

    void Process(const GameEndCommand& command) override {
        if (command.mode == GameMode::LevelProgression) _saga.Remember(_levels.GetCurrentLevelNumber() - 1);
    }

private:
    ILevelProgressionService& _levels;
    SagaMapProgressState& _saga;
};
