#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

using AnalyticsValue = std::variant<bool, std::int64_t, double, std::string>;

struct AnalyticsParameter {
    std::string name;
    AnalyticsValue value;
};

// The variant of an experiment that the player is in.
struct ExperimentInfo {
    std::string experimentId;
    std::string variantId;
};

// Where the game reports what players do. Nobody waits for the delivery.
class IAnalytics {
public:
    virtual ~IAnalytics() = default;

    // LogEvent("settings_change", {{"type", "haptics"}, {"state", true}})
    virtual void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters = {}) = 0;
    virtual void SetUserProperty(std::string_view name, const AnalyticsValue& value) = 0;
    // From now on every event says that the player is in these experiments and no others.
    virtual void SetActiveExperiments(const std::vector<ExperimentInfo>& experiments) = 0;
};
