#pragma once

#include "core-play/model/LevelData.h"

#include <string_view>
#include <vector>

// A level as it would be without one kind of its elements. One that is as hard to win needs no such element.
struct LevelWithout {
    std::string_view element;
    LevelData level;
};

std::vector<LevelWithout> LeaveOutElements(const LevelData& level);
