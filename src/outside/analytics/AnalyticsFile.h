#pragma once

#include "framework/json/Json.h"

#include <filesystem>
#include <fstream>

// What one analytics service has received, a line of JSON for each thing. A disk that refuses a line loses
// it.
class AnalyticsFile {
public:
    explicit AnalyticsFile(std::filesystem::path path);

    // Puts the time before it.
    void Write(const JsonValue& what);

private:
    std::ofstream _file;
};
