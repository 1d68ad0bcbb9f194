#pragma once

#include "framework/records/ForEachArgument.h"

#include <array>
#include <optional>
#include <string_view>
#include <utility>

// Declares the names of an enumeration's values, for JSON, logs, object names and theme lookup.
//
//     enum class GameMode { LevelProgression, Journey };
//     ENUM_NAMES(GameMode, LevelProgression, Journey)
#define ENUM_NAMES(Type, ...)                                    \
    constexpr auto EnumNamesOf(Type) {                           \
        using Self = Type;                                       \
        return std::to_array<std::pair<Type, std::string_view>>( \
            {FOR_EACH_ARGUMENT(ENUM_NAME, __VA_ARGS__)});        \
    }
#define ENUM_NAME(value) {Self::value, #value},

template <class T>
concept NamedEnum = std::is_enum_v<T> && requires {
    EnumNamesOf(T{});
};

// The names of an enumeration's values in the order of ENUM_NAMES.
template <NamedEnum T>
inline constexpr auto EnumNames = EnumNamesOf(T{});

// Empty for a value that has no name.
template <NamedEnum T>
constexpr std::string_view EnumName(T value) {
    for (const auto& [named, name] : EnumNames<T>)
        if (named == value) return name;
    return {};
}

template <NamedEnum T>
constexpr std::optional<T> EnumValue(std::string_view name) {
    for (const auto& [value, named] : EnumNames<T>)
        if (named == name) return value;
    return std::nullopt;
}
