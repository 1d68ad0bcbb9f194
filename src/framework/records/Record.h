#pragma once

#include "framework/records/ForEachArgument.h"

#include <string_view>
#include <tuple>
#include <utility>

// RECORD lists the members of a struct once, for all formats: JSON, binary data and configuration sheets.
//
//     struct Stats {
//         DateTime installDate;
//         int sessionNumber = 0;
//         RECORD(Stats, (installDate, "install_date"), (sessionNumber, "session_number"))
//     };
//
// A member can be followed, in any order, by a string (its JSON name, by default the member's own), an
// integer (its tag in the binary format) and attributes for a single format.

// One member of a record as RECORD describes it.
template <class Owner, class Type, class... Attributes>
struct RecordMember {
    using ValueType = Type;

    Type Owner::*field;
    std::string_view name;      // as declared: "installDate"
    std::string_view jsonName;  // as in files: "install_date"
    int tag = 0;                // 0: not part of the binary format

    Type& Of(Owner& record) const { return record.*field; }
    const Type& Of(const Owner& record) const { return record.*field; }

    template <class Mark>
    static constexpr bool Has = (std::is_same_v<Mark, Attributes> || ...);
};

template <class T>
concept Record = requires {
    T::Members();
};

template <Record T>
inline constexpr auto MembersOf = T::Members();

// Calls visit(member) for each member of the record type, in the order of declaration.
template <Record T, class Visitor>
constexpr void ForEachMember(Visitor&& visit) {
    std::apply([&](const auto&... member) { (visit(member), ...); }, MembersOf<T>);
}

// Offset of a member in its record, for table-driven code that isn't instantiated for each record.
template <class T, class Member>
std::size_t OffsetIn(const T& anyRecord, const Member& member) {
    return reinterpret_cast<const char*>(&member.Of(anyRecord)) - reinterpret_cast<const char*>(&anyRecord);
}

namespace RecordMacros {

template <class Owner, class Type, class... Attributes>
constexpr auto Describe(Type Owner::*field, std::string_view name, Attributes... attributes) {
    RecordMember<Owner, Type, Attributes...> member{field, name, name};
    const auto read = [&member](auto attribute) {
        if constexpr (std::is_convertible_v<decltype(attribute), std::string_view>)
            member.jsonName = attribute;
        else if constexpr (std::is_integral_v<decltype(attribute)>)
            member.tag = static_cast<int>(attribute);
    };
    (read(attributes), ...);
    return member;
}

template <class... Members>
constexpr auto List(int, Members... members) {
    return std::tuple<Members...>(members...);
}

}  // namespace RecordMacros

// The 0 takes the comma that precedes the first member.
#define RECORD(Type, ...)                                                           \
    using Self = Type;                                                              \
    static constexpr auto Members() {                                               \
        return RecordMacros::List(0 FOR_EACH_ARGUMENT(RECORD_MEMBER, __VA_ARGS__)); \
    }
#define RECORD_MEMBER(description) , DESCRIBE_MEMBER description
#define DESCRIBE_MEMBER(member, ...) RecordMacros::Describe(&Self::member, #member __VA_OPT__(, ) __VA_ARGS__)
