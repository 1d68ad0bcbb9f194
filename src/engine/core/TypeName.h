#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

// The name of a type as logs and errors show it; the type needs only a declaration.
template <class T>
constexpr std::string_view TypeName() {
    constexpr std::string_view text = __PRETTY_FUNCTION__;  // … [T = Name]
    constexpr std::size_t begin = text.find("T = ") + 4;
    return text.substr(begin, text.rfind(']') - begin);
}

std::string TypeName(const std::type_info& type);

// The name of an object's own class, also when it is held by a base.
template <class T>
std::string ClassName(const T& object) {
    return TypeName(typeid(object));
}
