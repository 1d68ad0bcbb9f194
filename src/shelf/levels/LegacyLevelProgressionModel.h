#pragma once

#include "liveops/levels/ILevelProgressionService.h"
#include "shelf/levels/LevelCatalog.h"

// Maps the number of won levels to a level of a catalogue. After the last one, the later levels repeat.
class LegacyLevelProgressionModel {
public:
    explicit LegacyLevelProgressionModel(BaseLevelCatalog& catalog) : _catalog(catalog) {}

    Result<std::shared_ptr<const LevelData>, LevelError> GetLevelData(int levelIndex);
    void SetLevelCompleted(int levelNumber);

    static int GetLevelIndexFromTotal(int total, int catalogCount);

private:
    BaseLevelCatalog& _catalog;
};
