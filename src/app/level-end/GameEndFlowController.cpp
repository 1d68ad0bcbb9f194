#include "app/level-end/GameEndFlowController.h"

#include "app/level-end/GameEndSteps.h"
#include "engine/container/Router.h"
#include "engine/core/Guard.h"
#include "engine/core/TypeName.h"

void GameEndFlowController::MapRoutes(Routes& routes) {
    routes.Map(this, &GameEndFlowController::OnGameEnd);
}

// Errors are logged and the next step runs, so that the player is never stuck on a finished board.
Task<> GameEndFlowController::OnGameEnd(GameEndCommand command) {
    for (IGameEndProcessStep* step : _endProcessSteps)
        Guarded(ClassName(*step), [&] { step->Process(command); });

    for (IGameEndFlowStep* step : _gameEndFlowSteps) {
        try {
            if ((co_await step->ExecuteAsync(command)).abortSequence) break;
        } catch (const Cancelled&) {
            throw;
        } catch (...) {
            LogCaught(ClassName(*step));
        }
    }
}
