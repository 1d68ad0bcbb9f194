#pragma once

#include "framework/analytics/IAnalytics.h"
#include "outside/analytics/AnalyticsFile.h"

#include <map>
#include <string>

class AttributionService;
class StatsService;

// One analytics service. Reports that it has no dedicated call for are logged as plain events.
class AnalyticsSink {
public:
    AnalyticsSink(std::filesystem::path file, const StatsService& stats)
        : _file(std::move(file)), _stats(stats) {}
    virtual ~AnalyticsSink() = default;

    // A service that throws here is not used.
    virtual void Start() {}
    virtual void OnAdsInitializationFinished() {}

    void SetActiveExperiments(const std::vector<ExperimentInfo>& experiments);
    // Adds the player's experiments as "exp_ID": "VARIANT", which override parameters of the same name.
    void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters = {});
    void LogAdImpression(const AdImpression& impression);

    virtual void SetUserProperty(std::string_view, const AnalyticsValue&) {}
    virtual void LogAdRevenue(const AdRevenue& revenue) = 0;
    virtual void LogPurchase(const PurchaseRevenue&) {}
    virtual void LogTutorialProgress(TutorialProgress progress);
    virtual void LogProgressionStart(const std::string& event, const std::string& previousEvent,
                                     int difficulty);
    virtual void LogProgressionEnd(const std::string& event, bool isCompleted, int seconds);

protected:
    using Tags = std::map<std::string, std::string>;

    virtual bool Takes(std::string_view /*event*/) const { return true; }
    // Converts a value to the format of the service.
    virtual JsonValue FormOf(const AnalyticsValue& value) const = 0;
    void Write(const JsonValue& what) { _file.Write(what); }
    const Tags& Experiments() const { return _experiments; }

private:
    AnalyticsFile _file;
    const StatsService& _stats;
    Tags _experiments;
};

// The general event service, which accepts all events.
class EventSink final : public AnalyticsSink {
public:
    using AnalyticsSink::AnalyticsSink;

    void SetUserProperty(std::string_view name, const AnalyticsValue& value) override;
    void LogAdRevenue(const AdRevenue& revenue) override;
    void LogPurchase(const PurchaseRevenue& purchase) override;

private:
    JsonValue FormOf(const AnalyticsValue& value) const override;
};

// Reports events and revenue to the attribution service.
class AttributionSink final : public AnalyticsSink {
public:
    AttributionSink(std::filesystem::path file, const StatsService& stats, AttributionService& attribution,
                    std::string developerKey, std::string appId)
        : AnalyticsSink(std::move(file), stats),
          _attribution(attribution),
          _developerKey(std::move(developerKey)),
          _appId(std::move(appId)) {}

    void Start() override;
    void OnAdsInitializationFinished() override;
    void LogAdRevenue(const AdRevenue& revenue) override;

private:
    JsonValue FormOf(const AnalyticsValue& value) const override;

    AttributionService& _attribution;
    std::string _developerKey, _appId;
};

// The player service, with dedicated calls for progress and payments. Accepts only known events by default.
class PlayerSink final : public AnalyticsSink {
public:
    PlayerSink(std::filesystem::path file, const StatsService& stats, const AttributionService& attribution,
               bool takesAllEvents)
        : AnalyticsSink(std::move(file), stats), _attribution(attribution), _takesAllEvents(takesAllEvents) {}

    void Start() override;
    void SetUserProperty(std::string_view name, const AnalyticsValue& value) override;
    void LogAdRevenue(const AdRevenue& revenue) override;
    void LogPurchase(const PurchaseRevenue& purchase) override;
    void LogTutorialProgress(TutorialProgress progress) override;
    void LogProgressionStart(const std::string& event, const std::string& previousEvent,
                             int difficulty) override;
    void LogProgressionEnd(const std::string& event, bool isCompleted, int seconds) override;

private:
    bool Takes(std::string_view event) const override;
    JsonValue FormOf(const AnalyticsValue& value) const override;

    const AttributionService& _attribution;
    bool _takesAllEvents;
};
