/*
 * Completes the current level after a progression win; other modes leave the progress alone.
 * Process steps that subtract one from the current level number rely on this having run before
 * them.
 */
#pragma once

#include "app/level-end/GameEndSteps.h"
#include "core-play/level/GameEndCommand.h"
#include "liveops/levels/ILevelProgressionService.h"

// Advances the player to the next level.
class LevelProgressionEndProcessor final : public IGameEndProcessStep {
public:
    explicit LevelProgressionEndProcessor(ILevelProgressionService& levels) : _levels(levels) {}

    void Process(const GameEndCommand& command) override {
        if (command.mode == GameMode::LevelProgression) _levels.SetLevelCompleted();
    }

private:
    ILevelProgressionService& _levels;
};
