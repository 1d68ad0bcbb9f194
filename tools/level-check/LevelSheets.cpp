/*
 * Joins two sheets: the rows of "Levels" are gathered by id, then listed in the order in which
 * "LevelsBanks" names them.
 */
#include "tools/level-check/LevelSheets.h"

#include "SharedCode/Configs/Build/SheetReader.h"
#include "SharedCode/LevelProgression.h"

#include <map>
#include <stdexcept>

std::vector<LevelSheetRow> ReadLevelSheets(const std::filesystem::path& folder) {
    const Sheets sheets = LoadSheets(folder);
    ConfigFindings findings;
    std::map<std::string, LevelSheetRow> rowsById;
    for (const auto& [level, id, row] : ReadSheet<LevelInfo>(sheets.at("Levels"), true, findings))
        rowsById[id] = {id, level->layout.value_or(""), level->difficulty};

    std::vector<LevelSheetRow> rows;
    // The banks set the order, and a level in no bank is dropped. An id without a row makes at()
    // throw.
    for (const auto& bank : ReadSheet<LevelsBankInfo>(sheets.at("LevelsBanks"), true, findings))
        for (const LevelId& id : bank.item->levels.value_or(std::vector<LevelId>()))
            rows.push_back(rowsById.at(id.ToString()));
    if (!findings.empty()) throw std::runtime_error(findings.front().ToString());
    return rows;
}
