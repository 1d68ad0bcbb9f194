#pragma once

#include "SharedCode/LevelProgression.h"
#include "framework/Result.h"

enum class LevelError { LevelNotCached = 1 };
ENUM_NAMES(LevelError, LevelNotCached)

// The player's position in the level progression, and the levels around it.
class ILevelProgressionService {
public:
    using Level = Result<std::shared_ptr<const LevelInfo>, LevelError>;
    using Levels = Result<LevelInfos, LevelError>;

    virtual ~ILevelProgressionService() = default;

    // Makes the next level the current one.
    virtual void SetLevelCompleted() = 0;
    virtual int GetCurrentLevelNumber() const = 0;  // counts from 1

    virtual Level GetCurrentLevelData() = 0;
    // The current level as shipped with the game, a fallback for when the backend's version can't be read.
    virtual Level GetBakedLevelData() = 0;
    // The current level and up to nine after it. Levels that are missing on the device are null.
    virtual Levels GetUpcomingLevels() = 0;
    // Up to five levels before the current one, oldest first.
    virtual Levels GetPreviousLevels() = 0;
};

// Moves the player to any level, for tests and debug tools.
class ILevelProgressionServiceDebug {
public:
    virtual ~ILevelProgressionServiceDebug() = default;

    // Accepts any number, which is clamped on reading.
    virtual void SetCurrentLevelNumber(int number) = 0;
};
