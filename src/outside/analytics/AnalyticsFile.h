#pragma once

#include "framework/analytics/IAnalytics.h"

#include <filesystem>
#include <fstream>
#include <string>

// Stands in for the analytics services: every event and user property becomes a line of JSON in a file.
class AnalyticsFile final : public IAnalytics {
public:
    explicit AnalyticsFile(std::filesystem::path path);

    void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters = {}) override;
    void SetUserProperty(std::string_view name, const AnalyticsValue& value) override;
    void SetActiveExperiments(const std::vector<ExperimentInfo>& experiments) override {
        _experiments = experiments;
    }

private:
    std::ofstream _file;
    std::vector<ExperimentInfo> _experiments;
};
