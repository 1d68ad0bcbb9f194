#pragma once

#include "app/level-end/GameEndSteps.h"
#include "core-play/level/GameController.h"
#include "core-play/level/GameEndCommand.h"
#include "engine/core/Kept.h"
#include "liveops/features/FeaturesModel.h"

// Starts the next level directly while the home screen is locked. The win screen still fades out above it, so
// the finished board is never seen again.
class LaunchNextGameStep final : public IGameEndFlowStep, public Kept {
public:
    LaunchNextGameStep(GameController& gameController, IFeaturesModel& features)
        : _gameController(gameController), _features(features) {}

    Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) override {
        if (command.mode != GameMode::LevelProgression || IsLobbyOpen(_features))
            co_return GameEndFlowStepResult();
        _gameController.Token().ThrowIfCancelled();
        _gameController.LoadNext();
        co_return GameEndFlowStepResult{.abortSequence = true};
    }

private:
    GameController& _gameController;
    IFeaturesModel& _features;
};
