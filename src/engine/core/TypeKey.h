#pragma once

#include "engine/core/TypeName.h"

// Stands for a type at run time; the type needs only a declaration. It points to the type's name.
using TypeKey = const std::string_view*;

template <class T>
inline constexpr std::string_view NameOfType = TypeName<T>();

template <class T>
constexpr TypeKey KeyOf() {
    return &NameOfType<T>;
}
