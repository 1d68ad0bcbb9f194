#pragma once

#include "ui-framework/navigation/ViewEntry.h"

struct WinScreenModel {
    int completedLevel = 1;
    int earnedStars = 3;
    bool leavesRewardsForHome = false;  // otherwise they fly when the screen closes
    bool closesByItself = false;        // after its animation
};

inline constexpr const char* WinViewId = "win";
inline constexpr const char* PlainWinViewId = "win_plain";

ViewEntry WinScreen();
ViewEntry PlainWinScreen();  // grants the rewards without showing them
