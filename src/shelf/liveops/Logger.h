#pragma once

#include "engine/core/Log.h"

// A log for services that pass their tag with each message.
class Logger {
public:
    void Log(std::string_view tag, std::string_view message) { Log::Message("[{}] {}", tag, message); }
    void LogError(std::string_view tag, std::string_view message) { Log::Error("[{}] {}", tag, message); }
};
