#pragma once

#include "core-play/model/LevelData.h"

#include <chrono>

// Looks for the riddle in a picture: groups of balls trade their colours, and the pieces' needs follow.
// Pieces and balls shift only together with their mirror images, so the picture stays composed. `detours` is
// the wish for drags beyond one a piece: none for a level that solves itself, two for one to think about,
// five for a hard one. Where the idea hangs on the places of the balls, they stay.
LevelData VaryLevel(const LevelData& idea, int detours, bool ballsStay, std::chrono::seconds time);
