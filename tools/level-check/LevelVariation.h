#pragma once

#include "core-play/model/LevelData.h"

#include <chrono>

// Looks for a better puzzle that is built like the given one. Pieces and groups of balls shift together with
// their mirror images, so the picture stays composed, and groups of the same size trade colours: that is what
// makes one picture trivial and another one a riddle. `detours` is the wish for drags beyond one a piece:
// none for a level that solves itself, two for one to think about, five for a hard one.
LevelData VaryLevel(const LevelData& idea, int detours, std::chrono::seconds time);
