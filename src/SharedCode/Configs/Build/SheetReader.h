#pragma once

#include "SharedCode/Configs/Build/Sheet.h"
#include "SharedCode/Configs/CellText.h"
#include "SharedCode/Configs/ConfigLibrary.h"
#include "framework/records/EnumNames.h"
#include "framework/records/Record.h"
#include "framework/records/StringId.h"
#include "framework/records/TypeCodes.h"
#include "framework/time/DateTime.h"

#include <fmt/format.h>

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <vector>

// Turns sheets into records. A column's name is the path of the member that it fills: "Id",
// "FeatureIcons.Left[]", "Tiers[].Required"; the first letter may be written either way. An empty cell leaves
// the member as it begins.
//
// The first member of an item is its key. A row without one goes on with the item above: it holds the next
// elements of the item's lists. A sheet of a single record has no key, all its rows belong together.

// How one cell becomes a value of the type. Types with a text form of their own add theirs.
template <class T>
struct CellForm;

template <>
struct CellForm<bool> {
    static bool Read(std::string_view text) { return Cell::ToBool(text); }
};
template <std::integral T>
struct CellForm<T> {
    static T Read(std::string_view text) {
        const std::int64_t value = Cell::ToInteger(text);
        if (!std::in_range<T>(value)) throw CellError(fmt::format("{} is too large", value));
        return static_cast<T>(value);
    }
};
template <>
struct CellForm<double> {
    static double Read(std::string_view text) { return Cell::ToNumber(text); }
};
template <NamedEnum T>
struct CellForm<T> {
    static T Read(std::string_view text) {
        if (const auto value = EnumValue<T>(text)) return *value;
        std::string names;
        for (const auto& [value, name] : EnumNames<T>)
            names += fmt::format("{}{}", names.empty() ? "" : ", ", name);
        throw CellError(fmt::format("'{}' is none of {}", text, names));
    }
};
template <>
struct CellForm<TimeSpan> {
    static TimeSpan Read(std::string_view text) { return Cell::ToDuration(text); }
};
template <>
struct CellForm<std::optional<std::string>> {
    static std::optional<std::string> Read(std::string_view text) { return std::string(text); }
};
template <StringIdType T>
struct CellForm<T> {
    static T Read(std::string_view text) {
        CellText cell(text);
        const T id(cell.ReadWord("an id"));
        cell.ExpectEnd();
        return id;
    }
};

namespace sheets {

// Puts a cell's text into a record; `row` counts the rows of the record from 0.
template <class T>
using Setter = std::function<void(T& target, std::string_view text, std::size_t row)>;

// Takes the first name off a path: "Tiers[].Required" leaves "[].Required".
std::string_view TakeName(std::string_view& path);
bool Names(std::string_view memberName, std::string_view written);

template <class T>
struct Target {  // a value that fills one cell
    static Setter<T> SetterFor(std::string_view path) {
        if (!path.empty()) throw CellError(fmt::format("'{}' is more than this column can say", path));
        return [](T& target, std::string_view text, std::size_t) { target = CellForm<T>::Read(text); };
    }
};

template <Record T>
struct Target<T> {
    static Setter<T> SetterFor(std::string_view path) {
        const std::string_view name = TakeName(path);
        Setter<T> setter;
        ForEachMember<T>([&]<class Member>(const Member& member) {
            if (setter || !Names(member.name, name)) return;
            setter = [member, inner = Target<typename Member::ValueType>::SetterFor(path)](
                         T& record, std::string_view text, std::size_t row) {
                inner(member.Of(record), text, row);
            };
        });
        if (!setter) throw CellError(fmt::format("there is no '{}'", name));
        return setter;
    }
};

template <Record T>
struct Target<std::shared_ptr<const T>> {
    static Setter<std::shared_ptr<const T>> SetterFor(std::string_view path) {
        return [inner = Target<T>::SetterFor(path)](std::shared_ptr<const T>& target, std::string_view text,
                                                    std::size_t row) {
            auto changed = target ? std::make_shared<T>(*target) : std::make_shared<T>();
            inner(*changed, text, row);
            target = std::move(changed);
        };
    }
};

template <class T>
struct Target<std::optional<std::vector<T>>> {
    static Setter<std::optional<std::vector<T>>> SetterFor(std::string_view path) {
        if (!path.starts_with("[]")) throw CellError("a list is written with []");
        path.remove_prefix(2);
        return [inner = Target<T>::SetterFor(path)](std::optional<std::vector<T>>& list,
                                                    std::string_view text, std::size_t row) {
            if (!list) list.emplace();
            // Missing texts are values too; any other gap is a slip.
            if (row > list->size() && !std::is_same_v<T, std::optional<std::string>>)
                throw CellError("the list has a gap above");
            if (row >= list->size()) list->resize(row + 1);
            inner((*list)[row], text, row);
        };
    }
};

// A sheet cut into its items, each with its rows; findings for rows that belong to none and for doubled keys.
struct ItemRows {
    std::string key;
    std::vector<std::size_t> rows;
};
std::vector<ItemRows> CutIntoItems(const Sheet& sheet, std::optional<std::string_view> keyName,
                                   ConfigFindings& findings);

}  // namespace sheets

template <class T>
struct SheetItem {
    std::shared_ptr<T> item;
    std::string key;
    int row = 0;  // its first one in the sheet
};

// Reads what can be read; whatever can't is a finding. `keyed` is false for the sheet of a single record.
template <Record T>
std::vector<SheetItem<T>> ReadSheet(const Sheet& sheet, bool keyed, ConfigFindings& findings) {
    const std::vector<std::string> noColumns;
    const std::vector<std::string>& header = sheet.rows.empty() ? noColumns : sheet.rows.front();
    std::vector<sheets::Setter<T>> setters;
    std::set<std::string_view> seen;
    for (const std::string& column : header) {
        auto& setter = setters.emplace_back();
        try {
            if (!seen.insert(column).second && !column.empty())
                throw CellError("this column stands here twice");
            if (!column.empty()) setter = sheets::Target<T>::SetterFor(column);
        } catch (const CellError& error) {
            findings.push_back({.sheet = sheet.name, .row = 1, .column = column, .message = error.what()});
            setter = [](T&, std::string_view, std::size_t) {};
        }
    }

    std::optional<std::string_view> keyName;
    if (keyed) keyName = std::get<0>(T::Members()).name;
    std::vector<SheetItem<T>> items;
    for (const sheets::ItemRows& source : sheets::CutIntoItems(sheet, keyName, findings)) {
        SheetItem<T> item{std::make_shared<T>(), source.key, static_cast<int>(source.rows.front()) + 1};
        for (std::size_t rowOfItem = 0; rowOfItem < source.rows.size(); ++rowOfItem) {
            const std::size_t row = source.rows[rowOfItem];
            const std::vector<std::string>& cells = sheet.rows[row];
            for (std::size_t i = 0; i < cells.size(); ++i) {
                if (cells[i].empty()) continue;
                const std::string column = i < header.size() ? header[i] : "";
                try {
                    if (column.empty())
                        throw CellError(fmt::format("'{}' stands in a column without a name", cells[i]));
                    setters[i](*item.item, cells[i], rowOfItem);
                } catch (const CellError& error) {
                    findings.push_back(
                        {sheet.name, source.key, static_cast<int>(row) + 1, column, error.what()});
                }
            }
        }
        items.push_back(std::move(item));
    }
    return items;
}
