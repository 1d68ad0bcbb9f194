#pragma once

#include "tools/level-check/Solver.h"

// Whether a level may be in the game.
struct LevelVerdict {
    std::vector<std::string> faults;
    Solution solution;
    int dragsByChance = 0;
};

// The first levels are for everyone; those behind them have to be thought about.
LevelVerdict JudgeLevel(const LevelData& level, bool isForThinking, std::size_t mostStates = MostStates);
