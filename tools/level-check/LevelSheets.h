#pragma once

#include <filesystem>
#include <string>
#include <vector>

struct LevelSheetRow {
    std::string id;
    std::string layout;  // in the "v1" text format
    int difficulty = 0;
};

// Reads the levels of the designers' sheets, in the order in which they are played. Throws if it can't.
std::vector<LevelSheetRow> ReadLevelSheets(const std::filesystem::path& folder);
