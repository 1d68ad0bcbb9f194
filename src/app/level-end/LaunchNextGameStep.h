#pragma once

#include "app/level-end/GameEndSteps.h"
#include "engine/core/Kept.h"

class BoardViewBackgroundProvider;
class GameController;
class IFeaturesModel;

// Starts the next level directly while the home screen is locked, fading from the empty board to the new one.
class LaunchNextGameStep final : public IGameEndFlowStep, public Kept {
public:
    LaunchNextGameStep(GameController& gameController, BoardViewBackgroundProvider& backgrounds,
                       IFeaturesModel& features)
        : _gameController(gameController), _backgrounds(backgrounds), _features(features) {}

    Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) override;

private:
    GameController& _gameController;
    BoardViewBackgroundProvider& _backgrounds;
    IFeaturesModel& _features;
};
