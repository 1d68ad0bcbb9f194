#include "app/level-end/LaunchNextGameStep.h"

#include "app/level-end/GameEndCommand.h"
#include "core-play/level/GameController.h"

constexpr double EmptyBoardSeconds = 0.8;

Task<GameEndFlowStepResult> LaunchNextGameStep::ExecuteAsync(GameEndCommand command) {
    if (command.mode != GameMode::LevelProgression) co_return GameEndFlowStepResult();
    co_await Seconds(EmptyBoardSeconds, _gameController.Token());
    _gameController.LoadNext();
    co_return GameEndFlowStepResult{.abortSequence = true};
}
