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

// Celebrates a win and counts what it has brought, all on one screen, for games without a home screen.
// Whoever opens it begins the next level when it has closed.
ViewEntry LevelCompleteScreen();
