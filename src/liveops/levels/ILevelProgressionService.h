#pragma once

#include "SharedCode/LevelProgression.h"
#include "framework/Result.h"

enum class LevelError { LevelNotCached = 1 };
ENUM_NAMES(LevelError, LevelNotCached)

// Where the player stands on the road of levels, and the levels around.
class ILevelProgressionService {
public:
    using Level = Result<std::shared_ptr<const LevelInfo>, LevelError>;
    using Levels = Result<LevelInfos, LevelError>;

    virtual ~ILevelProgressionService() = default;

    // The next level becomes the current one.
    virtual void SetLevelCompleted() = 0;
    virtual int GetCurrentLevelNumber() const = 0;  // counts from 1

    virtual Level GetCurrentLevelData() = 0;
    // The one that came with the game: for whoever can't read the other.
    virtual Level GetBakedLevelData() = 0;
    // The current one and up to nine after it. A level that the device lacks leaves its place empty.
    virtual Levels GetUpcomingLevels() = 0;
    // Up to five before the current one, the oldest first.
    virtual Levels GetPreviousLevels() = 0;
};
