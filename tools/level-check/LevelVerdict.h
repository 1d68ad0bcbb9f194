#pragma once

#include "tools/level-check/Solver.h"

// Whether a level may be in the game.
struct LevelVerdict {
    std::vector<std::string> faults;
    Solution solution;
    int dragsByChance = 0;
};

// `isForThinking` is false for the first levels, which may be won by random dragging.
LevelVerdict JudgeLevel(const LevelData& level, bool isForThinking, std::size_t maxStates = MaxStates);
