#pragma once

#include "core-play/model/LevelData.h"

#include <string>
#include <vector>

// Lists the design faults of a level that can be found without solving it. Empty if there are none.
std::vector<std::string> FindLevelFaults(const LevelData& level);
