#pragma once

#include "core-play/model/LevelData.h"
#include "liveops/levels/MoveCommand.h"

// Published on the message router when a level is won.
struct GameEndCommand {
    GameMode mode = GameMode::LevelProgression;
    LevelData levelData;
    float levelTime = 0;  // seconds from the level's beginning
};
