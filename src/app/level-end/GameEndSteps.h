#pragma once

#include "engine/core/Task.h"

struct GameEndCommand;

// What is booked when a level is won, before the player sees anything of it. Steps run in the order of their
// registration; the first one moves the player on, so the others find the level that was won just before the
// current one.
class IGameEndProcessStep {
public:
    virtual ~IGameEndProcessStep() = default;

    virtual void Process(const GameEndCommand& command) = 0;
};

struct GameEndFlowStepResult {
    bool abortSequence = false;  // no further step follows
};

// What the player sees after a win, one step after another.
class IGameEndFlowStep {
public:
    virtual ~IGameEndFlowStep() = default;

    virtual Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) = 0;
};
