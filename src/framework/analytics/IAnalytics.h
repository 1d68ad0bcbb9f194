#pragma once

#include "framework/analytics/AnalyticsEventNames.h"
#include "framework/records/Record.h"
#include "framework/time/DateTime.h"

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include <fmt/format.h>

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

// What an impression has earned.
struct AdRevenue : AdImpression {
    std::string platform;  // ad mediation platform
    std::string currency;
};

struct PurchaseRevenue {
    std::string productId;
    std::string orderId;
    double price = 0;
    std::string currencyCode;

    std::string ToString() const {
        return fmt::format("{} ({}): {} {}", productId, orderId, price, currencyCode);
    }
};

enum class TutorialState { Finished = -2, Started = -1, Skipped = 0, Progressing = 1 };

// How far a player has come in a tutorial.
struct TutorialProgress {
    int step;  // from 1, or the number of a state

    TutorialProgress(TutorialState state) : step(int(state)) {}
    explicit TutorialProgress(int number) : step(number) {}
    // Throws if the step is less than 1.
    static TutorialProgress TutorialStepProgress(int step) {
        if (step < 1) throw std::invalid_argument("Step cannot be negative, and must start from 1");
        return TutorialProgress(step);
    }

    TutorialState State() const { return TutorialState(std::clamp(step, -2, 1)); }
};

// Names for SetUserProperty.
namespace UserPropertyName {
constexpr std::string_view CurrentStreakDay = "current_streak_day", AdTrackerId = "ad_tracker_id";
}

// Receives the game's analytics events. Delivery is asynchronous.
class IAnalytics {
public:
    virtual ~IAnalytics() = default;

    // LogEvent(AnalyticsEventNames::SettingsChange, {{"type", "haptics"}, {"state", true}})
    virtual void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters = {}) = 0;
    virtual void SetUserProperty(std::string_view name, const AnalyticsValue& value) = 0;
    // Replaces the experiments that are attached to all later events.
    virtual void SetActiveExperiments(const std::vector<ExperimentInfo>& experiments) = 0;

    // Separate from LogEvent, because analytics services have dedicated calls for revenue and progression.
    virtual void LogAdRevenue(const AdRevenue&) {}
    virtual void LogAdImpression(const AdImpression&) {}
    virtual void LogPurchase(const PurchaseRevenue&) {}
    virtual void LogTutorialProgress(TutorialProgress) {}
    virtual void LogProgressionStart(const std::string& /*event*/, const std::string& /*previousEvent*/,
                                     int /*difficulty*/) {}
    virtual void LogProgressionEnd(const std::string& /*event*/, bool /*isCompleted*/,
                                   TimeSpan /*duration*/) {}

    void LogScreenView(const std::string& screen) {
        LogEvent(AnalyticsEventNames::ScreenView, {{"screen_name", screen}});
    }
    void LogButtonInteraction(const std::string& screen, const std::string& button) {
        LogEvent(AnalyticsEventNames::ButtonInteraction, {{"source", screen}, {"button_name", button}});
    }
};
