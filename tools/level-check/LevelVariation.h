#pragma once

#include "core-play/model/LevelData.h"

#include <chrono>

struct RiddleWish {
    int detours = 2;  // drags beyond one a piece: none for a rest, two to think, five for a hard level
    bool piecesStay = false, ballsStay = false;  // where the idea hangs on their places
    std::vector<ElementColor> keptBalls;         // these stay with their colours, too
    std::chrono::seconds time{60};
    int seed = 1;  // another one finds another riddle
};

// Looks for the riddle in a picture: groups of balls trade their colours, and the pieces' needs follow. Keys
// and the colours of gates are traded, too. Pieces and balls shift only together with their mirror images, so
// the picture stays composed.
LevelData VaryLevel(const LevelData& idea, const RiddleWish& wish);
