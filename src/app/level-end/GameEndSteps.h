#pragma once

#include "engine/core/Task.h"

struct GameEndCommand;

// Updates the player's state after a won level, before anything is shown. Steps run in registration order,
// and the first one advances the player: for the others, the won level is the one before the current level.
class IGameEndProcessStep {
public:
    virtual ~IGameEndProcessStep() = default;

    virtual void Process(const GameEndCommand& command) = 0;
};

struct GameEndFlowStepResult {
    bool abortSequence = false;  // skips the remaining steps
};

// A visible step after a win. Steps run one after another, in registration order.
class IGameEndFlowStep {
public:
    virtual ~IGameEndFlowStep() = default;

    virtual Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) = 0;
};
