#pragma once

#include "framework/json/Json.h"

#include <filesystem>
#include <fstream>

// A log of what one analytics service received, one JSON object per line. Failed writes are lost.
class AnalyticsFile {
public:
    explicit AnalyticsFile(std::filesystem::path path);

    // Adds the current time.
    void Write(const JsonValue& what);

private:
    std::ofstream _file;
};
