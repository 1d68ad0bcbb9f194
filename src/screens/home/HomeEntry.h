#pragma once

#include "events/season/SeasonPassMilestoneProgress.h"
#include "rewards/chests/LevelChestProgressService.h"

#include <utility>

// Season and chest progress of the last won level, for the screens that animate it.
struct LevelResults {
    SeasonMilestoneRewardFxModel seasonMilestone;
    LevelChestScreenModel chest;
};

// State passed to the home screen for its next opening.
class HomeScreenEntryState {
public:
    LevelResults results;

    void SuppressNextFadeIn() { _fadesIn = false; }
    void MarkLevelCompleted() { _isLevelCompleted = true; }
    bool ConsumeFadeIn() { return std::exchange(_fadesIn, true); }
    bool ConsumeLevelCompleted() { return std::exchange(_isLevelCompleted, false); }

private:
    bool _fadesIn = true, _isLevelCompleted = false;
};
