#pragma once

#include "core-play/model/LevelData.h"

#include <string_view>
#include <vector>

// A level without one kind of its elements. If it is still as hard to win, those elements have no role.
struct LevelWithout {
    std::string_view element;
    LevelData level;
};

std::vector<LevelWithout> LeaveOutElements(const LevelData& level);
