/*
 * Puts one analytics interface in front of several services, each represented by a sink that this
 * object owns. Callers use the IAnalytics methods, and TellAll takes a report as a function of a
 * sink, so the report can be phrased without knowing which services are enabled. Experiments also
 * need state beyond the running session: the stored list gives the current assignments something
 * to be compared with. Attribution has its own order, since OnAdsInitializationFinished has to be
 * called before it starts.
 */
#pragma once

#include "engine/core/EventListener.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/analytics/IConversionDataEvents.h"
#include "framework/records/EnumNames.h"
#include "framework/storage/IStorage.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <vector>

class AnalyticsSink;
class AttributionService;
class ConfigProviderFactory;
class StatsService;
class StorageFactory;

// Describes an experiment relative to an earlier state, so a status has meaning only together with
// the list it was compared with.
enum class ExperimentAssignmentStatus { Assigned, Changed, Unassigned };
ENUM_NAMES(ExperimentAssignmentStatus, Assigned, Changed, Unassigned)

// Forwards all reports to the analytics services that are enabled in "DtdAnalytics". A failing service
// affects neither the others nor the game.
class MultipleAnalyticsService final : public IAnalytics, public EventListener {
public:
    MultipleAnalyticsService(const std::filesystem::path& folder, const ConfigProviderFactory& settings,
                             const StorageFactory& storages, const StatsService& stats,
                             AttributionService& attribution);
    // Defined out of line because AnalyticsSink is only declared here, and deleting the sinks
    // needs the complete type.
    ~MultipleAnalyticsService() override;

    void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters = {}) override;
    void SetUserProperty(std::string_view name, const AnalyticsValue& value) override;
    void SetActiveExperiments(const std::vector<ExperimentInfo>& experiments) override;
    void LogAdRevenue(const AdRevenue& revenue) override;
    void LogAdImpression(const AdImpression& impression) override;
    void LogPurchase(const PurchaseRevenue& purchase) override;
    void LogTutorialProgress(TutorialProgress progress) override;
    void LogProgressionStart(const std::string& event, const std::string& previousEvent,
                             int difficulty) override;
    void LogProgressionEnd(const std::string& event, bool isCompleted, TimeSpan duration) override;

    // Attribution starts only now, because it relies on data of the ad networks.
    void OnAdsInitializationFinished();

private:
    using Experiments = std::vector<ExperimentInfo>;

    // The function receives a sink by reference; ownership stays with _sinks.
    void TellAll(const std::function<void(AnalyticsSink&)>& what);
    void LogExperimentAssignment(const ExperimentInfo& experiment, ExperimentAssignmentStatus status);
    void OnConversionData(const ConversionData& data);

    std::vector<std::unique_ptr<AnalyticsSink>> _sinks;
    std::unique_ptr<IStorage<Experiments>> _experiments;  // of the last session
};
