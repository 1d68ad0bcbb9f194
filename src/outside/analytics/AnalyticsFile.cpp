/*
 * Appends each record as one JSON line with its UTC time, and sets an oversized log aside under
 * the same name plus ".old".
 */
#include "outside/analytics/AnalyticsFile.h"

#include "engine/core/Log.h"
#include "framework/time/DateTime.h"

// A larger file is renamed when the game starts.
constexpr std::uintmax_t LargestFile = 4 << 20;

AnalyticsFile::AnalyticsFile(std::filesystem::path path) {
    std::error_code error;
    std::filesystem::create_directories(path.parent_path(), error);
    // For a missing file, file_size sets error and returns the largest uintmax_t, which exceeds
    // the limit, so the error has to be tested after the call.
    if (std::filesystem::file_size(path, error) > LargestFile && !error)
        std::filesystem::rename(path, std::filesystem::path(path) += ".old", error);
    _file.open(path, std::ios::app);
    if (!_file) Log::Warning("[AnalyticsFile] Cannot write to {}", path.string());
}

void AnalyticsFile::Write(const JsonValue& what) {
    JsonValue line = {{"time", DateTime::UtcNow().ToString()}};
    line.update(what);
    _file.clear();  // the disk may have space again
    _file << Json::Print(line) << std::endl;
}
