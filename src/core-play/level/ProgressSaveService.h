#pragma once

// The number of the level on the board, for events that report it from anywhere in the game.
namespace ProgressSaveService {

void SaveTotalLevelsCompleted(int currentLevelNumber);
int GetCurrentLevel();  // 0 before the first level

}  // namespace ProgressSaveService
