#pragma once

#include "rewards/RewardHandler.h"
#include "ui-framework/navigation/ViewEntry.h"

class IEndScreenRewardModifier;
class RewardService;

// The win that is celebrated.
struct WinScreenModel {
    int completedLevel = 1;
    int earnedStars = 3;
    bool leavesRewardsForHome = false;  // else they fly as soon as the screen has closed
};

// What a won level pays.
Rewards PrizeOfWin(const RewardService& rewards, const std::vector<IEndScreenRewardModifier*>& modifiers);

inline constexpr const char* WinViewId = "win";
inline constexpr const char* PlainWinViewId = "win_plain";

// "win" shows the rewards, "win_plain" only pays them.
ViewEntry WinScreen();
ViewEntry PlainWinScreen();
