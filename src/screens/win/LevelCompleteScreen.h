#pragma once

#include "screens/home/HomeEntry.h"
#include "ui-framework/navigation/ViewEntry.h"

struct LevelCompleteModel {
    int completedLevel = 1;
    int earnedStars = 3;
    int nextDifficulty = 0;
    LevelResults results;
};

inline constexpr const char* LevelCompleteViewId = "level_complete";

// Celebrates a win and shows all its results on one screen, for games without a home screen. The caller
// starts the next level after it has closed.
ViewEntry LevelCompleteScreen();
