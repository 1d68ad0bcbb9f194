#pragma once

#include "core-play/model/LevelData.h"

// Plays a level in the terminal: reads moves and prints what happens, until the level is won.
void PlayByKeyboard(const LevelData& level);
