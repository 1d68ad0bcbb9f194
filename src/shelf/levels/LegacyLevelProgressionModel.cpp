/*
 * Turns an ever-growing total into an index of a finite catalogue and fetches that level,
 * reporting a null level as LevelNotCached. Completed totals go straight to the save service.
 */
#include "shelf/levels/LegacyLevelProgressionModel.h"

#include "core-play/level/ProgressSaveService.h"

constexpr int RestartFromLevel = 50;

Result<std::shared_ptr<const LevelData>, LevelError> LegacyLevelProgressionModel::GetLevelData(
    int levelIndex) {
    using Level = Result<std::shared_ptr<const LevelData>, LevelError>;
    auto level = _catalog.GetLevel(GetLevelIndexFromTotal(levelIndex, _catalog.Count()));
    return level ? Level::Success(std::move(level)) : Level::Failure(LevelError::LevelNotCached);
}

void LegacyLevelProgressionModel::SetLevelCompleted(int levelNumber) {
    ProgressSaveService::SaveTotalLevelsCompleted(levelNumber);
}

int LegacyLevelProgressionModel::GetLevelIndexFromTotal(int total, int catalogCount) {
    if (total < 1 || catalogCount < 1) return 0;
    if (total < catalogCount) return total;
    // With 60 levels the restart is index 49, so totals 60 to 70 give 49 to 59 and 71 gives 49
    // again. Shorter catalogues than 50 repeat from index 0.
    const int restart = catalogCount >= RestartFromLevel ? RestartFromLevel - 1 : 0;
    return restart + (total - catalogCount) % (catalogCount - restart);
}
