#pragma once

#include "app/level-end/GameEndSteps.h"
#include "engine/core/Kept.h"

class BoardViewBackgroundProvider;
class GameController;

// Begins the next level: the empty board fades away and the new one appears.
class LaunchNextGameStep final : public IGameEndFlowStep, public Kept {
public:
    LaunchNextGameStep(GameController& gameController, BoardViewBackgroundProvider& backgrounds)
        : _gameController(gameController), _backgrounds(backgrounds) {}

    Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) override;

private:
    GameController& _gameController;
    BoardViewBackgroundProvider& _backgrounds;
};
