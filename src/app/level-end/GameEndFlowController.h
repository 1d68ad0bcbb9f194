/*
 * Maps the game-end command to a coroutine that first runs the process steps and then awaits the
 * flow steps one by one. A flow step can end the sequence.
 */
#pragma once

#include "core-play/level/GameEndCommand.h"
#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

#include <vector>

class IGameEndFlowStep;
class IGameEndProcessStep;

// Runs the steps that follow a won level.
class GameEndFlowController final : public IRouteHandler, public Kept {
public:
    GameEndFlowController(const std::vector<IGameEndProcessStep*>& endProcessSteps,
                          const std::vector<IGameEndFlowStep*>& gameEndFlowSteps)
        : _endProcessSteps(endProcessSteps), _gameEndFlowSteps(gameEndFlowSteps) {}

    void MapRoutes(Routes& routes) override;

private:
    Task<> OnGameEnd(GameEndCommand command);

    // Both lists are referenced, not copied, so they must outlive this controller.
    const std::vector<IGameEndProcessStep*>& _endProcessSteps;
    const std::vector<IGameEndFlowStep*>& _gameEndFlowSteps;
};
