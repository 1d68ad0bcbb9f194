#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

// A type's readable name for logs and errors. Works with forward-declared types.
template <class T>
constexpr std::string_view TypeName() {
    std::string_view name = __PRETTY_FUNCTION__;  // … [T = Name]
    name.remove_prefix(name.find("T = ") + 4);
    name.remove_suffix(name.size() - name.rfind(']'));
    constexpr std::string_view Hidden = "(anonymous namespace)::";
    if (name.starts_with(Hidden)) name.remove_prefix(Hidden.size());
    return name;
}

std::string TypeName(const std::type_info& type);

// The name of an object's dynamic type.
template <class T>
std::string ClassName(const T& object) {
    return TypeName(typeid(object));
}
