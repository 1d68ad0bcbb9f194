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

// The player's variant of an experiment.
struct ExperimentInfo {
    std::string experimentId;
    std::string variantId;

    RECORD(ExperimentInfo, (experimentId, "ExperimentId"), (variantId, "VariantId"))
};

// A single view of an ad.
struct AdImpression {
    double revenue = 0;
    std::string adUnit;
    std::string adType;
    std::string placement;
    std::string networkName;
    std::string networkPlacement;
    std::string dspName;  // demand-side platform
    std::string revenuePrecision;
    std::string country;
};

// The same as a payment to the game.
struct AdRevenue : AdImpression {
    std::string platform;  // ad mediation platform
    std::string currency;
};

struct PurchaseRevenue {
    std::string productId;
    std::string orderId;
    double price = 0;
    std::string currencyCode;
};

// Receives the game's analytics events. Delivery is asynchronous.
class IAnalytics {
public:
    virtual ~IAnalytics() = default;

    // LogEvent("settings_change", {{"type", "haptics"}, {"state", true}})
    virtual void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters = {}) = 0;
    virtual void SetUserProperty(std::string_view name, const AnalyticsValue& value) = 0;
    // Replaces the experiments that are attached to all later events.
    virtual void SetActiveExperiments(const std::vector<ExperimentInfo>& experiments) = 0;

    // Separate from LogEvent, because analytics services have dedicated calls for revenue and progression.
    virtual void LogAdRevenue(const AdRevenue&) {}
    virtual void LogAdImpression(const AdImpression&) {}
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

// Special values for LogTutorialProgress.
namespace TutorialStep {
constexpr int Started = -1, Finished = -2, Skipped = 0;
}
