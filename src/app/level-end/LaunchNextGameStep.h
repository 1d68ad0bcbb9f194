#pragma once

#include "app/level-end/GameEndSteps.h"
#include "engine/core/Kept.h"

class GameController;

// Begins the next level, after a moment in which the player sees the empty board.
class LaunchNextGameStep final : public IGameEndFlowStep, public Kept {
public:
    explicit LaunchNextGameStep(GameController& gameController) : _gameController(gameController) {}

    Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) override;

private:
    GameController& _gameController;
};
