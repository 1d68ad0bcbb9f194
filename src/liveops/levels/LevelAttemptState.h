#pragma once

#include "framework/records/Record.h"
#include "liveops/levels/MoveCommand.h"

// One attempt at a level, from its first move to its end.
struct GameRunRecord {
    int levelNumber = 0;    // in the level progression
    std::string journeyId;  // in a journey
    std::string levelId;
    int attempt = 0;  // number of this attempt at the level or journey, from 1
    int moves = 0;
    bool isOpen = false;

    RECORD(GameRunRecord, (levelNumber, "level_number"), (journeyId, "journey_id"), (levelId, "level_id"),
           (attempt), (moves), (isOpen, "is_open"))
};

// The latest attempt in each mode of play.
struct LevelAttemptState {
    GameRunRecord levelProgression;
    GameRunRecord journey;

    GameRunRecord& For(GameMode mode) { return mode == GameMode::Journey ? journey : levelProgression; }

    RECORD(LevelAttemptState, (levelProgression, "level_progression"), (journey))
};
