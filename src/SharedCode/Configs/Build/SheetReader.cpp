/*
 * Fills records from sheet rows without knowing their types: TypeEntry tables say where a member
 * lies and how its text is converted. Read first resolves each header to a Column, then cuts the
 * rows into items, and finally lets the columns write the cells of each item into a new record. A
 * CellError is caught per header or per cell and becomes a finding, so one mistake doesn't hide
 * the others.
 */
#include "SharedCode/Configs/Build/SheetReader.h"

#include "engine/core/Strings.h"

#include <algorithm>
#include <map>

namespace SheetTypes {

namespace {

// "id" matches "Id", but "ID" doesn't. An empty `written` fails on the first letter already, which
// matters because substr(1) would throw for it; memberName must not be empty.
bool IsMember(std::string_view memberName, std::string_view written) {
    return InLowerCase(memberName.substr(0, 1)) == InLowerCase(written.substr(0, 1)) &&
           memberName.substr(1) == written.substr(1);
}

// The member path of a column, resolved once and then followed for each of its cells.
class Column {
public:
    Column(const TypeEntry& record, std::string_view path) {
        // Walks the type tables along the path until it reaches a single value. "Tiers[].Required"
        // gives the offset of Tiers, an open step for the list element, another one if the element
        // is a shared record, and the offset of Required. A path that stops early, at a record,
        // fails because no member has an empty name.
        const TypeEntry* type = &record;
        while (!type->readCell) {
            // A container adds a step of its own. Only a list uses up a part of the path; a shared
            // record doesn't show in the column's name.
            if (type->open) {
                if (type->isList && !path.starts_with("[]")) throw CellError("a list is written with []");
                if (type->isList) path.remove_prefix(2);
                _isList |= type->isList;
                _steps.push_back({.open = type->open});
                type = &type->inner();
                continue;
            }
            if (path.starts_with('.')) path.remove_prefix(1);
            const std::string_view name = path.substr(0, path.find_first_of(".["));
            path.remove_prefix(name.size());
            const auto field = std::ranges::find_if(
                type->fields, [&](const FieldEntry& member) { return IsMember(member.name, name); });
            if (field == type->fields.end()) throw CellError(fmt::format("there is no '{}'", name));
            _steps.push_back({.offset = field->offset});
            type = &field->type();
        }
        // Text left over means that the path goes on below a value without members, as in
        // "Id.Name" when Id is a single value.
        if (!path.empty()) throw CellError(fmt::format("there is no '{}' in a single value", path));
        _readCell = type->readCell;
    }

    // `row` counts from the first row of the record.
    void Fill(void* record, std::string_view text, std::size_t row) const {
        // Only lists take values from continuation rows. A second value for a plain member usually
        // belongs to a new item whose key was forgotten, as it would overwrite the value above.
        if (row > 0 && !_isList)
            throw CellError("the value is already set in a row above; is this row's key missing?");
        // The path is followed anew for each cell, because opening can replace a shared record
        // with a copy or move the elements of a growing list. Pointers from an earlier call may no
        // longer be valid.
        for (const Step& step : _steps)
            record = step.open ? step.open(record, row) : static_cast<char*>(record) + step.offset;
        _readCell(record, text);
    }

private:
    // Either enters a container through `open` or, if that is null, moves by `offset` to a member.
    struct Step {
        std::size_t offset = 0;
        void* (*open)(void* holder, std::size_t row) = nullptr;
    };

    std::vector<Step> _steps;
    bool _isList = false;  // each row of the record has its own value
    void (*_readCell)(void* value, std::string_view text) = nullptr;
};

// The columns in sheet order; nullopt where the header is empty or invalid.
std::vector<std::optional<Column>> FindColumns(const Sheet& sheet, const TypeEntry& record,
                                               ConfigFindings& findings) {
    std::vector<std::optional<Column>> columns;
    const std::vector<std::string>& header = sheet.rows.front();
    for (auto name = header.begin(); name != header.end(); ++name) {
        // Added before any check, so that the index in `columns` stays equal to the index in the
        // header. If an error follows, the entry remains nullopt.
        auto& column = columns.emplace_back();
        if (name->empty()) continue;
        try {
            // Searches only the names before this one, so the first use of a name stays valid and
            // the later one is reported.
            if (std::find(header.begin(), name, *name) != name) throw CellError("the column appears twice");
            column.emplace(record, *name);
        } catch (const CellError& error) {
            findings.push_back({.sheet = sheet.name, .row = 1, .column = *name, .message = error.what()});
        }
    }
    return columns;
}

// The rows are indexes in Sheet::rows. With keys, the first of them is the one that holds the key.
struct ItemRows {
    std::string key;
    std::vector<std::size_t> rows;
};

// A row with a key starts a new item. Without keys, all rows form one item.
std::vector<ItemRows> CutIntoItems(const Sheet& sheet, std::optional<std::string_view> keyName,
                                   ConfigFindings& findings) {
    std::vector<ItemRows> items;
    const std::vector<std::string>& header = sheet.rows.front();
    std::size_t keyColumn = 0;
    if (keyName) {
        const auto found =
            std::ranges::find_if(header, [&](const auto& name) { return IsMember(*keyName, name); });
        if (found == header.end()) {
            findings.push_back({.sheet = sheet.name,
                                .row = 1,
                                .message = fmt::format("there is no column for '{}'", *keyName)});
            // Without its key column the sheet can't be divided, so a single finding stands for
            // all its rows.
            return items;
        }
        keyColumn = found - header.begin();
    }

    std::map<std::string, std::size_t> firstRows;
    for (std::size_t row = 1; row < sheet.rows.size(); ++row) {
        const std::vector<std::string>& cells = sheet.rows[row];
        if (std::ranges::all_of(cells, &std::string::empty)) continue;  // blank rows are only separators

        const std::string key(keyName && keyColumn < cells.size() ? Trimmed(cells[keyColumn]) : "");
        const auto report = [&](std::string message) {
            findings.push_back(
                {sheet.name, key, static_cast<int>(row) + 1, header[keyColumn], std::move(message)});
        };
        // With the keys "a", "", "b" in rows 1 to 3, item a gets rows 1 and 2 and item b gets row
        // 3. Without keys, only the first row that isn't blank comes in here, and later ones join
        // its item.
        if (!key.empty() || (!keyName && items.empty())) {
            const auto [first, isNew] = firstRows.emplace(key, row);
            if (!isNew) report(fmt::format("the key is already used in row {}", first->second + 1));
            // An item with a repeated key is kept too, so its cells are still checked and the rows
            // below continue the right item.
            items.push_back({key, {row}});
        } else if (items.empty()) {
            report("the first item has no key");
        } else {
            items.back().rows.push_back(row);
        }
    }
    return items;
}

}  // namespace

std::vector<ReadItem> Read(const Sheet& sheet, const TypeEntry& record, std::shared_ptr<void> (*makeRecord)(),
                           std::optional<std::string_view> keyName, ConfigFindings& findings) {
    std::vector<ReadItem> items;
    if (sheet.rows.empty()) {
        findings.push_back(
            {.sheet = sheet.name, .message = "the sheet is empty, its first row names the columns"});
        return items;
    }

    const std::vector<std::string>& header = sheet.rows.front();
    const auto columns = FindColumns(sheet, record, findings);
    for (const ItemRows& source : CutIntoItems(sheet, keyName, findings)) {
        ReadItem& item = items.emplace_back(makeRecord(), source.key, source.rows);
        // Counts only the rows of this item and serves as the index in its lists. Blank rows were
        // dropped before, so they leave no gap in a list.
        for (std::size_t rowOfItem = 0; rowOfItem < source.rows.size(); ++rowOfItem) {
            const std::size_t row = source.rows[rowOfItem];
            const std::vector<std::string>& cells = sheet.rows[row];
            for (std::size_t i = 0; i < cells.size(); ++i) {
                if (cells[i].empty()) continue;
                const std::string name = i < header.size() ? header[i] : "";
                // The try covers a single cell, so the rest of the row is still read after an
                // error.
                try {
                    if (name.empty())
                        throw CellError(fmt::format("'{}' is in a column without a name", cells[i]));
                    // A cell beyond the header has an empty name and has thrown above, so the
                    // index is in range. A nullopt column was already reported with the header and
                    // is skipped.
                    if (columns[i]) columns[i]->Fill(item.item.get(), cells[i], rowOfItem);
                } catch (const CellError& error) {
                    findings.push_back(
                        {sheet.name, source.key, static_cast<int>(row) + 1, name, error.what()});
                }
            }
        }
    }
    return items;
}

}  // namespace SheetTypes
