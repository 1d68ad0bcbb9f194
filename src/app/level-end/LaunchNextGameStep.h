#pragma once

#include "app/level-end/GameEndSteps.h"
#include "engine/core/Kept.h"

class BoardViewBackgroundProvider;
class GameController;
class IFeaturesModel;

// Begins the next level as long as there is no home screen yet: the empty board fades away and the new one
// appears.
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
