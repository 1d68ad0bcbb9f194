/*
 * Keeps one process-wide number; saving overwrites it without comparing, so it can also go down.
 */
#include "core-play/level/ProgressSaveService.h"

#include "engine/core/ProcessWide.h"

static ProcessWide<int> levelNumber;

void ProgressSaveService::SaveTotalLevelsCompleted(int currentLevelNumber) {
    *levelNumber = currentLevelNumber;
}

int ProgressSaveService::GetCurrentLevel() {
    return *levelNumber;
}
