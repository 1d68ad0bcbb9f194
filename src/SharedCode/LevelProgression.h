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
    std::optional<std::string> layout;  // in the text format that starts with "v1;"
    int difficulty = 0;
    std::shared_ptr<const Restrictions> restriction;

    RECORD(LevelInfo, (id, 1), (layout, 101), (difficulty, 102), (restriction, 103))
};

// Levels with all their data. A null entry keeps the later levels at their index.
using LevelInfos = std::vector<std::shared_ptr<const LevelInfo>>;

// Levels in play order.
struct LevelsBankInfo {
    LevelsBankId id;
    std::optional<std::vector<LevelId>> levels;

    RECORD(LevelsBankInfo, (id, 1), (levels, 2))
};

// The sequence of levels that players go through. Only the backend knows the banks; a client without a
// connection plays the baked levels.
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

// A range of the progression's levels, as sent by the backend.
struct LevelProgressionLevelsData {
    int levelFromIndex = 0;  // index of the first level in the whole progression, from 0
    std::optional<LevelInfos> levels;

    RECORD(LevelProgressionLevelsData, (levelFromIndex, 1), (levels, 2))
};
