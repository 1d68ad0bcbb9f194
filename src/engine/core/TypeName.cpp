/*
 * Turns a type's mangled name into a readable one through the C++ ABI, which allocates the result
 * with malloc(), hence std::free().
 */
#include "engine/core/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

std::string TypeName(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    // Demangling returns null on failure; the raw name then has to do.
    std::string name = readable ? readable.get() : type.name();
    constexpr std::string_view Hidden = "(anonymous namespace)::";
    if (name.starts_with(Hidden)) name.erase(0, Hidden.size());
    return name;
}
