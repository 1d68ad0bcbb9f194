/*
 * Passes errors on to the engine's log with their text unchanged.
 */
#include "app/LogService.h"

#include "engine/core/Log.h"

void LogService::LogError(std::string_view text) {
    Log::Write(Log::Level::Error, text);
}
