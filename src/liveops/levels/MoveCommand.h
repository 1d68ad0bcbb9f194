#pragma once

#include "framework/records/EnumNames.h"

#include <string>

enum class GameMode { LevelProgression, Journey };
ENUM_NAMES(GameMode, LevelProgression, Journey)

enum class MoveOutcome { None, Win, Lose };
ENUM_NAMES(MoveOutcome, None, Win, Lose)

// Published on the message router after every drag of a piece, and again when the level is won or lost, which
// doesn't count as a move.
struct MoveCommand {
    std::string levelId;
    GameMode mode = GameMode::LevelProgression;
    int moveCount = 0;  // in this level so far
    MoveOutcome outcome = MoveOutcome::None;
};
