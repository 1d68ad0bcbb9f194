/*
 * Reads exported sheets into rows of text cells and formats the findings about them. LoadSheets
 * passes each .csv file of a folder to Parse, which walks the text once, character by character,
 * and keeps the row in progress apart from the finished ones. A parse error throws and so ends the
 * whole load.
 */
#include "SharedCode/Configs/Build/Sheet.h"

#include "engine/core/Strings.h"
#include "engine/device/DataFile.h"

#include <fmt/format.h>

#include <stdexcept>

Sheet Sheet::Parse(std::string name, std::string_view csv) {
    // Left in place, the mark would become part of the first column's name, which would then match
    // no member.
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (csv.starts_with(byteOrderMark)) csv.remove_prefix(byteOrderMark.size());

    Sheet sheet{.name = std::move(name)};
    std::vector<std::string> row(1);
    bool quoted = false;
    for (std::size_t i = 0; i < csv.size(); ++i) {
        const char character = csv[i];
        // Inside quotes, commas and line breaks are plain text. A doubled quote yields one: "a""b"
        // becomes a"b.
        if (quoted) {
            if (character != '"')
                row.back() += character;
            else if (i + 1 < csv.size() && csv[i + 1] == '"')
                row.back() += csv[++i];
            else
                quoted = false;
        } else if (character == '"') {
            quoted = true;
        } else if (character == ',') {
            row.emplace_back();
        } else if (character == '\n') {
            // Leaves a fresh row with one empty cell, so row.back() stays valid and a blank line
            // still counts as a row.
            sheet.rows.push_back(std::exchange(row, std::vector<std::string>(1)));
        } else if (character != '\r') {
            row.back() += character;
        }
    }
    if (quoted) {
        // Only finished rows are in sheet.rows, so with 4 of them the open quote is in row 5.
        const ConfigFinding openQuote{.sheet = sheet.name,
                                      .row = static_cast<int>(sheet.rows.size()) + 1,
                                      .message = "a quote is opened and never closed"};
        throw std::runtime_error(openQuote.ToString());
    }
    // Keeps a last line that has no line break, but adds no extra row after a final one.
    if (row.size() > 1 || !row.front().empty()) sheet.rows.push_back(std::move(row));
    for (auto& cells : sheet.rows)
        for (std::string& cell : cells)
            if (Trimmed(cell).empty()) cell.clear();  // white space counts as empty
    return sheet;
}

Sheets LoadSheets(const std::filesystem::path& folder) {
    Sheets sheets;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().extension() != ".csv") continue;
        const std::string name = file.path().stem().string();
        sheets.emplace(name, Sheet::Parse(name, DataFile(file.path()).Read()));
    }
    return sheets;
}

// Gives for example "Tiers, row 3 (Gold), column Required: ..." and leaves out the parts that are
// unknown.
std::string ConfigFinding::ToString() const {
    std::string text = sheet;
    if (row > 0) text += fmt::format(", row {}", row);
    if (!key.empty()) text += fmt::format(" ({})", key);
    if (!column.empty()) text += fmt::format(", column {}", column);
    return fmt::format("{}: {}", text, message);
}
