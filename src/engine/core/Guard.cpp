#include "engine/core/Guard.h"

#include "engine/core/Cancellation.h"
#include "engine/core/Log.h"
#include "engine/core/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <exception>
#include <memory>

void LogCaught(std::string_view who) {
    try {
        throw;
    } catch (const Cancelled&) {
    } catch (const std::exception& error) {
        Log::Error("[{}] {}: {}", who, ClassName(error), error.what());
    } catch (...) {
        Log::Error("[{}] An exception of an unknown kind", who);
    }
}

std::string TypeName(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    return name ? name.get() : type.name();
}
