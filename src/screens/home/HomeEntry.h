#pragma once

#include "events/season/SeasonPass.h"
#include "rewards/chests/LevelChestProgressService.h"

#include <utility>

// What the last won level has brought beside its prize.
struct LevelResults {
    SeasonMilestone seasonMilestone;
    LevelChestScreenModel chest;
};

// How the home screen looks when it opens next.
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
