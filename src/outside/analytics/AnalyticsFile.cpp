#include "outside/analytics/AnalyticsFile.h"

#include "engine/core/Log.h"
#include "framework/json/Json.h"

// A file that has grown larger than this is set aside when the game starts.
constexpr std::uintmax_t LargestFile = 4 << 20;

static JsonValue ValueOf(const AnalyticsValue& value) {
    return std::visit([](const auto& held) { return JsonValue(held); }, value);
}

AnalyticsFile::AnalyticsFile(std::filesystem::path path) {
    std::error_code error;
    std::filesystem::create_directories(path.parent_path(), error);
    if (std::filesystem::file_size(path, error) > LargestFile && !error)
        std::filesystem::rename(path, std::filesystem::path(path) += ".old", error);
    _file.open(path, std::ios::app);
    if (!_file) Log::Warning("[AnalyticsFile] Cannot write to {}", path.string());
}

void AnalyticsFile::LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) {
    JsonValue line = {{"time", DateTime::UtcNow().ToString()}, {"event", name}};
    for (const auto& [parameter, value] : parameters) line["parameters"][parameter] = ValueOf(value);
    for (const auto& [experiment, variant] : _experiments) line["parameters"]["exp_" + experiment] = variant;
    _file << Json::Print(line) << std::endl;
}

void AnalyticsFile::SetUserProperty(std::string_view name, const AnalyticsValue& value) {
    const JsonValue line = {
        {"time", DateTime::UtcNow().ToString()}, {"user_property", name}, {"value", ValueOf(value)}};
    _file << Json::Print(line) << std::endl;
}
