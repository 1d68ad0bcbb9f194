#pragma once

#include "core-play/model/LevelData.h"

#include <chrono>

struct RiddleWish {
    int detours = 2;  // drags beyond one per piece: 0 for a rest, 2 to think, 5 for a hard level
    bool piecesStay = false, ballsStay = false;  // for ideas that depend on their positions
    std::vector<ElementColor> keptBalls;         // balls of these colours aren't picked for changes
    std::chrono::seconds time{60};
    int seed = 1;  // each seed finds another riddle
};

// Searches for the best riddle in a drawing. Swaps the colours of ball groups and gates, moves keys, shifts
// pieces and balls together with their mirror images, and adapts the needs of the pieces.
LevelData VaryLevel(const LevelData& idea, const RiddleWish& wish);
