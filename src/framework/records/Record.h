#pragma once

#include "framework/records/ForEachArgument.h"

#include <string_view>
#include <tuple>
#include <utility>

// A record names its members once; JSON, binary form, sheets and checks follow from that list.
//
//     struct Stats {
//         DateTime installDate;
//         int sessionNumber = 0;
//         RECORD(Stats, (installDate, "install_date"), (sessionNumber, "session_number"))
//     };
//
// After a member's name come, in any order: a text (its JSON name; without one the name itself), an integer
// (its tag in the binary form), and marks that one of the forms understands.

// One member of a record as RECORD describes it.
template <class Owner, class Type, class... Attributes>
struct RecordMember {
    using ValueType = Type;

    Type Owner::*field;
    std::string_view name;      // as the source has it: "installDate"
    std::string_view jsonName;  // as files have it: "install_date"
    int tag = 0;                // 0: not part of the binary form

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

// Where a member lies in its record, for code that goes over tables of members instead of being compiled
// for each record anew.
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

// The zero is there for the comma that comes with each member.
#define RECORD(Type, ...)                                                           \
    using Self = Type;                                                              \
    static constexpr auto Members() {                                               \
        return RecordMacros::List(0 FOR_EACH_ARGUMENT(RECORD_MEMBER, __VA_ARGS__)); \
    }
#define RECORD_MEMBER(description) , DESCRIBE_MEMBER description
#define DESCRIBE_MEMBER(member, ...) RecordMacros::Describe(&Self::member, #member __VA_OPT__(, ) __VA_ARGS__)
