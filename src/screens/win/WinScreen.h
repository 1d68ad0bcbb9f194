#pragma once

#include "ui-framework/navigation/ViewEntry.h"

// The win that is celebrated.
struct WinScreenModel {
    int completedLevel = 1;
    int earnedStars = 3;
    bool leavesRewardsForHome = false;  // else they fly as soon as the screen has closed
    bool closesByItself = false;        // when all of it has been seen
};

inline constexpr const char* WinViewId = "win";
inline constexpr const char* PlainWinViewId = "win_plain";

ViewEntry WinScreen();
ViewEntry PlainWinScreen();  // pays the rewards without showing them
