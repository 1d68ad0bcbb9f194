#pragma once

#include "core-play/model/LevelData.h"

// Lets somebody at a terminal play a level by its rules, and tells what happens, up to the win.
void PlayByKeyboard(const LevelData& level);
