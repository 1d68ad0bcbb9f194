#pragma once

#include <string_view>

// Log for services. Only errors are written; messages and warnings are dropped.
class LogService {
public:
    void LogMessage(std::string_view) {}
    void LogWarning(std::string_view) {}
    void LogError(std::string_view text);
};
