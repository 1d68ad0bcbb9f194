#pragma once

#include <filesystem>
#include <string>
#include <vector>

struct LevelSheetRow {
    std::string id;
    std::string layout;  // in the "v1" level text
    int difficulty = 0;
};

// The levels of the designers' sheets in the order in which they are played. Throws when the sheets can't be
// read.
std::vector<LevelSheetRow> ReadLevelSheets(const std::filesystem::path& folder);
