#pragma once

#include "core-play/level/GameEndCommand.h"
#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

#include <vector>

class IGameEndFlowStep;
class IGameEndProcessStep;

// Leads the player from a won level to what comes next.
class GameEndFlowController final : public IRouteHandler, public Kept {
public:
    GameEndFlowController(const std::vector<IGameEndProcessStep*>& endProcessSteps,
                          const std::vector<IGameEndFlowStep*>& gameEndFlowSteps)
        : _endProcessSteps(endProcessSteps), _gameEndFlowSteps(gameEndFlowSteps) {}

    void MapRoutes(Routes& routes) override;

private:
    Task<> OnGameEnd(GameEndCommand command);

    const std::vector<IGameEndProcessStep*>& _endProcessSteps;
    const std::vector<IGameEndFlowStep*>& _gameEndFlowSteps;
};
