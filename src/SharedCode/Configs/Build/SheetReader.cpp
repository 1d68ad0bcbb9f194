#include "SharedCode/Configs/Build/SheetReader.h"

#include <algorithm>

namespace sheets {

std::string_view TakeName(std::string_view& path) {
    if (path.starts_with('.')) path.remove_prefix(1);
    const std::string_view name = path.substr(0, path.find_first_of(".["));
    path.remove_prefix(name.size());
    return name;
}

bool Names(std::string_view memberName, std::string_view written) {
    const auto lower = [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? letter + ('a' - 'A') : letter;
    };
    return !written.empty() && lower(memberName.front()) == lower(written.front()) &&
           memberName.substr(1) == written.substr(1);
}

std::vector<ItemRows> CutIntoItems(const Sheet& sheet, std::optional<std::string_view> keyName,
                                   ConfigFindings& findings) {
    std::vector<ItemRows> items;
    if (sheet.rows.empty()) {
        findings.push_back(
            {.sheet = sheet.name, .message = "the sheet is empty, its first row names the columns"});
        return items;
    }

    const std::vector<std::string>& header = sheet.rows.front();
    std::size_t keyColumn = 0;
    if (keyName) {
        keyColumn = std::ranges::find_if(header, [&](const auto& name) { return Names(*keyName, name); }) -
                    header.begin();
        if (keyColumn == header.size()) {
            findings.push_back({.sheet = sheet.name,
                                .row = 1,
                                .message = fmt::format("there is no column for '{}'", *keyName)});
            return items;
        }
    }

    std::map<std::string, std::size_t> rowsByKey;
    for (std::size_t row = 1; row < sheet.rows.size(); ++row) {
        const std::vector<std::string>& cells = sheet.rows[row];
        if (std::ranges::all_of(cells, &std::string::empty)) continue;  // blank rows only part the others

        const std::string key = keyName && keyColumn < cells.size() ? cells[keyColumn] : "";
        if (!key.empty() || (!keyName && items.empty())) {
            const auto [first, isNew] = rowsByKey.emplace(key, row);
            if (!isNew)
                findings.push_back({sheet.name, key, static_cast<int>(row) + 1, header[keyColumn],
                                    fmt::format("the key stands in row {} already", first->second + 1)});
            items.push_back({key, {row}});
        } else if (items.empty()) {
            findings.push_back({.sheet = sheet.name,
                                .row = static_cast<int>(row) + 1,
                                .column = header[keyColumn],
                                .message = "the first item has no key"});
        } else {
            items.back().rows.push_back(row);
        }
    }
    return items;
}

}  // namespace sheets
