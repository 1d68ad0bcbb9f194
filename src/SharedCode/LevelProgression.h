#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/Record.h"
#include "framework/records/TaggedBinary.h"
#include "framework/time/DateTime.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// One level of the progression.
struct LevelInfo {
    struct Restrictions {
        TimeSpan time{};

        RECORD(Restrictions, (time, 1))
    };

    LevelId id;
    std::optional<std::string> layout;  // in the "v1" level text
    int difficulty = 0;
    std::shared_ptr<const Restrictions> restriction;

    RECORD(LevelInfo, (id, 1), (layout, 101), (difficulty, 102), (restriction, 103))
};

// A level that travels whole. An empty place keeps the ones behind it where they belong.
using LevelInfos = std::vector<std::shared_ptr<const LevelInfo>>;

// Levels in play order.
struct LevelsBankInfo {
    LevelsBankId id;
    std::optional<std::vector<LevelId>> levels;

    RECORD(LevelsBankInfo, (id, 1), (levels, 2))
};

// What a player plays, level after level. Only the backend knows the banks; a client without a connection
// plays the baked levels.
struct LevelProgressionConfig {
    LevelProgressionId id;
    std::optional<std::vector<LevelsBankId>> banks;
    int loopFromLevel = 0;
    LevelsBankId bakedBank;
    std::optional<LevelInfos> bakedLevels{std::in_place};

    RECORD(LevelProgressionConfig, (id, 1), (banks, 2, ServerOnly{}), (loopFromLevel, 3, ServerOnly{}),
           (bakedBank, 4, ServerOnly{}), (bakedLevels, 5))
};

struct LevelProgressionState {
    int currentLevelNumber = 0;  // counts from 1

    int CurrentLevelIndex() const { return currentLevelNumber > 0 ? currentLevelNumber - 1 : 0; }

    RECORD(LevelProgressionState, (currentLevelNumber, 1))
};

// A window of the progression, as the backend hands it out.
struct LevelProgressionLevelsData {
    int levelFromIndex = 0;  // of the first level here in the whole progression, from 0
    std::optional<LevelInfos> levels;

    RECORD(LevelProgressionLevelsData, (levelFromIndex, 1), (levels, 2))
};
