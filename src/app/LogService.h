#pragma once

#include <string_view>

// What services tell the log. Players' devices keep errors only.
class LogService {
public:
    void LogMessage(std::string_view) {}
    void LogWarning(std::string_view) {}
    void LogError(std::string_view text);
};
