#pragma once

#include "liveops/levels/ILevelProgressionService.h"
#include "shelf/levels/LevelCatalog.h"

// Which level of a catalogue comes after so many wins. Behind the last one play goes on with the later
// levels, round and round.
class LegacyLevelProgressionModel {
public:
    explicit LegacyLevelProgressionModel(BaseLevelCatalog& catalog) : _catalog(catalog) {}

    Result<std::shared_ptr<const LevelData>, LevelError> GetLevelData(int levelIndex);
    void SetLevelCompleted(int levelNumber);

    static int GetLevelIndexFromTotal(int total, int catalogCount);

private:
    BaseLevelCatalog& _catalog;
};
