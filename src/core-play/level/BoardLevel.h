#pragma once

// The number of the level on the board, for events that report it from anywhere in the game.
namespace BoardLevel {

void SetNumber(int number);
int Number();  // 0 before the first level

}  // namespace BoardLevel
