#pragma once

#include "engine/core/TypeName.h"

// Identifies a type at run time by the address of its name. Works with forward-declared types.
using TypeKey = const std::string_view*;

template <class T>
inline constexpr std::string_view NameOfType = TypeName<T>();

template <class T>
constexpr TypeKey KeyOf() {
    return &NameOfType<T>;
}
