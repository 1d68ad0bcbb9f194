#pragma once

#include "SharedCode/Configs/Build/Sheet.h"
#include "SharedCode/Configs/CellText.h"
#include "framework/records/EnumNames.h"
#include "framework/records/Record.h"
#include "framework/records/StringId.h"
#include "framework/records/TypeCodes.h"
#include "framework/time/DateTime.h"

#include <fmt/format.h>

#include <memory>
#include <optional>
#include <vector>

// Converts sheets to records. A column is named by the path of the member that it fills: "Id",
// "FeatureIcons.Left[]", "Tiers[].Required"; the first letter can have either case. An empty cell leaves the
// member at its default.
//
// The first member of an item is its key. A row without a key continues the item above with the next elements
// of its lists. The sheet of a single record has no keys, so all its rows belong together.

template <class T>
struct SheetItem {
    std::shared_ptr<T> item;
    std::string key;
    std::vector<std::size_t> rows;  // in Sheet::rows
};

// Invalid cells become findings, the rest is still read. `keyed` is false for the sheet of a single record.
template <Record T>
std::vector<SheetItem<T>> ReadSheet(const Sheet& sheet, bool keyed, ConfigFindings& findings);

// Conversion of a cell to a value. Specialise it for types with their own text format.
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

namespace SheetTypes {

// Table through which a column finds the value that its cells fill. One table per type avoids instantiating
// code for each member, which would take minutes to compile.
struct TypeEntry;
struct FieldEntry {
    std::string_view name;
    std::size_t offset;
    const TypeEntry& (*type)();
};
struct TypeEntry {
    void (*readCell)(void* value, std::string_view text) = nullptr;  // for a single value
    std::vector<FieldEntry> fields;                                  // for a record
    // For a container: makes a shared record writable by copying it, or returns the list element for a row.
    void* (*open)(void* holder, std::size_t row) = nullptr;
    const TypeEntry& (*inner)() = nullptr;
    bool isList = false;
};

template <class T>
const TypeEntry& TypeOf();

template <class T>
TypeEntry Describe(const T*) {
    return {.readCell = [](void* value, std::string_view text) {
        *static_cast<T*>(value) = CellForm<T>::Read(text);
    }};
}

template <Record T>
TypeEntry Describe(const T*) {
    const T record{};
    return std::apply(
        [&](const auto&... members) {
            return TypeEntry{
                .fields = {{members.name, OffsetIn(record, members),
                            &TypeOf<typename std::remove_cvref_t<decltype(members)>::ValueType>}...}};
        },
        MembersOf<T>);
}

template <Record T>
TypeEntry Describe(const std::shared_ptr<const T>*) {
    const auto change = [](void* holder, std::size_t) -> void* {
        auto& shared = *static_cast<std::shared_ptr<const T>*>(holder);
        const auto changed = shared ? std::make_shared<T>(*shared) : std::make_shared<T>();
        shared = changed;
        return changed.get();
    };
    return {.open = change, .inner = &TypeOf<T>};
}

template <class T>
TypeEntry Describe(const std::optional<std::vector<T>>*) {
    const auto elementForRow = [](void* holder, std::size_t row) -> void* {
        auto& list = *static_cast<std::optional<std::vector<T>>*>(holder);
        if (!list) list.emplace();
        // Missing texts are valid values; a gap in any other list is an error.
        if (row > list->size() && !std::is_same_v<T, std::optional<std::string>>)
            throw CellError("the list has a gap above");
        if (row >= list->size()) list->resize(row + 1);
        return &(*list)[row];
    };
    return {.open = elementForRow, .inner = &TypeOf<T>, .isList = true};
}

template <class T>
const TypeEntry& TypeOf() {
    static const TypeEntry type = Describe(static_cast<const T*>(nullptr));
    return type;
}

struct ReadItem {
    std::shared_ptr<void> item;
    std::string key;
    std::vector<std::size_t> rows;
};
std::vector<ReadItem> Read(const Sheet& sheet, const TypeEntry& record, std::shared_ptr<void> (*makeRecord)(),
                           std::optional<std::string_view> keyName, ConfigFindings& findings);

}  // namespace SheetTypes

template <Record T>
std::vector<SheetItem<T>> ReadSheet(const Sheet& sheet, bool keyed, ConfigFindings& findings) {
    std::optional<std::string_view> keyName;
    if (keyed) keyName = std::get<0>(MembersOf<T>).name;
    const auto makeRecord = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    std::vector<SheetItem<T>> items;
    for (SheetTypes::ReadItem& read :
         SheetTypes::Read(sheet, SheetTypes::TypeOf<T>(), makeRecord, keyName, findings))
        items.push_back(
            {std::static_pointer_cast<T>(std::move(read.item)), std::move(read.key), std::move(read.rows)});
    return items;
}
