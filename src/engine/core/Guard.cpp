/*
 * Rethrows the current exception to learn its type, so it must be called while one is being
 * handled; elsewhere the bare throw ends the process.
 */
#include "engine/core/Guard.h"

#include "engine/core/Cancellation.h"
#include "engine/core/Log.h"
#include "engine/core/TypeName.h"

#include <exception>

void LogCaught(std::string_view who) {
    try {
        throw;
    } catch (const Cancelled&) {
    } catch (const std::exception& error) {
        Log::Error("[{}] {}: {}", who, ClassName(error), error.what());
    } catch (...) {
        Log::Error("[{}] Unknown exception", who);
    }
}
