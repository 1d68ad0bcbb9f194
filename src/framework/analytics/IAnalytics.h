#pragma once

#include "framework/records/Record.h"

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

    RECORD(ExperimentInfo, (experimentId, "ExperimentId"), (variantId, "VariantId"))
};

// What one impression of an ad earned, and who paid for it.
struct AdRevenue {
    double revenue = 0;
    std::string currency;
    std::string platform;  // who brought ad and game together
    std::string adUnit;
    std::string adType;
    std::string placement;
    std::string networkName;
    std::string networkPlacement;
    std::string demandSource;
    std::string revenuePrecision;
    std::string country;
};

struct PurchaseRevenue {
    std::string productId;
    std::string orderId;
    double price = 0;
    std::string currencyCode;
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

    // Services count money and progress in ways of their own, so these are no plain events.
    virtual void LogAdRevenue(const AdRevenue&) {}
    virtual void LogPurchase(const PurchaseRevenue&) {}
    // Steps count from 1.
    virtual void LogTutorialProgress(int /*step*/) {}
    virtual void LogProgressionStart(const std::string& /*event*/, const std::string& /*previousEvent*/,
                                     int /*difficulty*/) {}
    virtual void LogProgressionEnd(const std::string& /*event*/, bool /*isCompleted*/, int /*seconds*/) {}

    void LogScreenView(const std::string& screen) { LogEvent("screen_view", {{"screen_name", screen}}); }
    void LogButtonInteraction(const std::string& screen, const std::string& button) {
        LogEvent("button_interaction", {{"source", screen}, {"button_name", button}});
    }
};

// The steps of a tutorial that are none.
namespace TutorialStep {
constexpr int Started = -1, Finished = -2, Skipped = 0;
}
