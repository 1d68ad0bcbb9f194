#pragma once

#include "core-play/model/LevelData.h"

#include <string>
#include <vector>

// What is wrong with the making of a level, before anybody tries to win it. Empty when nothing is.
std::vector<std::string> FindLevelFaults(const LevelData& level);
