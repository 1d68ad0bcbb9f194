/*
 * Passes each analytics report on to every service that is enabled and has started. The
 * constructor chooses the sinks from the settings, starts them, gives them the experiments stored
 * by the last session and then listens to the attribution service, whose conversion results are
 * logged as events to the same sinks. All reports go through TellAll, which guards each sink
 * separately. The stored experiments are also what a new list is compared with to find assignments
 * that changed.
 */
#include "outside/analytics/MultipleAnalyticsService.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "framework/config/ConfigProviders.h"
#include "framework/storage/StorageFactory.h"
#include "outside/analytics/AnalyticsSinks.h"
#include "outside/attribution/AttributionService.h"

#include <algorithm>

namespace {

// Each constant is a separate bit, so a sum names a set: 5 means events and players. In -1 all
// bits are set, which selects all three.
constexpr int UsesEvents = 1, UsesAttribution = 2, UsesPlayers = 4;

struct AnalyticsSettings {
    int enabledServices = -1;  // sum of the constants above
    std::string appsflyerDevKey, appsflyerAppID;
    std::string androidAppID;  // of the player service, which is disabled without it
    bool ignoreAllowlist = false;

    RECORD(AnalyticsSettings, (enabledServices), (appsflyerDevKey), (appsflyerAppID), (androidAppID),
           (ignoreAllowlist))
};

// Returns a pointer into the given vector, valid only while that vector lives unchanged, or null
// if the id is not there.
const ExperimentInfo* FindIn(const std::vector<ExperimentInfo>& experiments, const std::string& id) {
    const auto found = std::ranges::find(experiments, id, &ExperimentInfo::experimentId);
    return found == experiments.end() ? nullptr : &*found;
}

}  // namespace

MultipleAnalyticsService::MultipleAnalyticsService(const std::filesystem::path& folder,
                                                   const ConfigProviderFactory& settings,
                                                   const StorageFactory& storages, const StatsService& stats,
                                                   AttributionService& attribution)
    : _experiments(storages.Create("Analytics/experiments", Experiments())) {
    const auto loaded = settings.LoadSettings<AnalyticsSettings>("DtdAnalytics");
    // Without settings there are no keys for the other services, so only the event service is
    // used, not the default of -1.
    const AnalyticsSettings set = loaded ? *loaded : AnalyticsSettings{.enabledServices = UsesEvents};
    // Takes ownership of the sink but keeps it only if Start succeeds. A sink that throws is
    // destroyed when the lambda returns, and the others are still added.
    const auto add = [&](std::unique_ptr<AnalyticsSink> sink) {
        if (Guarded("Analytics", [&] { sink->Start(); })) _sinks.push_back(std::move(sink));
    };
    if (set.enabledServices & UsesEvents) add(std::make_unique<EventSink>(folder / "events.jsonl", stats));
    // Has to come before the player sink, because starting this one initializes attribution, and
    // PlayerSink::Start throws without that.
    if (set.enabledServices & UsesAttribution)
        add(std::make_unique<AttributionSink>(folder / "attribution.jsonl", stats, attribution,
                                              set.appsflyerDevKey, set.appsflyerAppID));
    if (set.enabledServices & UsesPlayers && !set.androidAppID.empty())
        add(std::make_unique<PlayerSink>(folder / "players.jsonl", stats, attribution, set.ignoreAllowlist));
    // The experiments of the last session apply until a new session starts.
    TellAll([&](AnalyticsSink& sink) { sink.SetActiveExperiments(_experiments->Load()); });

    // Connected after the sinks are added and have their experiments, so that a conversion event
    // reaches them with its tags.
    Listen(attribution.OnConversionDataFail, [this](const std::string& error) {
        Log::Message("[AppsFlyer] Conversion data failed: {}", error);
        LogEvent(AnalyticsEventNames::AppsflyerConversionFail, {{"error", error}});
    });
    Listen(attribution.OnConversionDataSuccess, &MultipleAnalyticsService::OnConversionData);
    // Unlike conversion results, these two callbacks only go to the log and are not reported as
    // events.
    Listen(attribution.OnAppOpenAttribution,
           [](const std::string& data) { Log::Message("[AppsFlyer] Open Attribution: {}", data); });
    Listen(attribution.OnAppOpenAttributionFailure,
           [](const std::string& error) { Log::Message("[AppsFlyer] Open Attribution Failure: {}", error); });
}

// Defined here because deleting the sinks needs the complete AnalyticsSink type.
MultipleAnalyticsService::~MultipleAnalyticsService() = default;

// The guard is inside the loop, so a sink that fails does not keep the report from those after it.
// The sinks are called at once, in the order they were added, so callers can capture their
// arguments by reference. With no sinks, this does nothing.
void MultipleAnalyticsService::TellAll(const std::function<void(AnalyticsSink&)>& what) {
    for (const auto& sink : _sinks) Guarded("Analytics", [&] { what(*sink); });
}

void MultipleAnalyticsService::LogEvent(std::string_view name,
                                        const std::vector<AnalyticsParameter>& parameters) {
    TellAll([&](AnalyticsSink& sink) { sink.LogEvent(name, parameters); });
}

// AttributionSink keeps the empty base method, so user properties reach only the other two
// services.
void MultipleAnalyticsService::SetUserProperty(std::string_view name, const AnalyticsValue& value) {
    TellAll([&](AnalyticsSink& sink) { sink.SetUserProperty(name, value); });
}

// Updates the sinks first, so that the assignment events already carry the new experiments.
void MultipleAnalyticsService::SetActiveExperiments(const std::vector<ExperimentInfo>& experiments) {
    TellAll([&](AnalyticsSink& sink) { sink.SetActiveExperiments(experiments); });
    // With a=1 and b=1 stored and a=2 and c=1 passed in, a is logged as changed, c as assigned and
    // b as unassigned. An unchanged variant logs nothing, so passing the same list again is
    // harmless.
    const Experiments before = _experiments->Load();
    for (const ExperimentInfo& now : experiments) {
        const ExperimentInfo* const old = FindIn(before, now.experimentId);
        if (!old)
            LogExperimentAssignment(now, ExperimentAssignmentStatus::Assigned);
        else if (old->variantId != now.variantId)
            LogExperimentAssignment(now, ExperimentAssignmentStatus::Changed);
    }
    // These events name the old variant as a parameter, although the sinks no longer have its tag.
    for (const ExperimentInfo& old : before)
        if (!FindIn(experiments, old.experimentId))
            LogExperimentAssignment(old, ExperimentAssignmentStatus::Unassigned);
    // Saved after the events are logged: if the game ends in between, the next call finds the same
    // differences and logs them again instead of losing them.
    _experiments->Save(experiments);
}

// The status is sent as the enum name in lower case, such as "unassigned".
void MultipleAnalyticsService::LogExperimentAssignment(const ExperimentInfo& experiment,
                                                       ExperimentAssignmentStatus status) {
    LogEvent(AnalyticsEventNames::ExperimentAssignment, {{"experiment", experiment.experimentId},
                                                         {"variant", experiment.variantId},
                                                         {"status", InLowerCase(EnumName(status))}});
}

void MultipleAnalyticsService::LogAdRevenue(const AdRevenue& revenue) {
    TellAll([&](AnalyticsSink& sink) { sink.LogAdRevenue(revenue); });
}

void MultipleAnalyticsService::LogAdImpression(const AdImpression& impression) {
    TellAll([&](AnalyticsSink& sink) { sink.LogAdImpression(impression); });
}

// Ignored by AttributionSink, which does not override the empty base method.
void MultipleAnalyticsService::LogPurchase(const PurchaseRevenue& purchase) {
    TellAll([&](AnalyticsSink& sink) { sink.LogPurchase(purchase); });
}

void MultipleAnalyticsService::LogTutorialProgress(TutorialProgress progress) {
    TellAll([&](AnalyticsSink& sink) { sink.LogTutorialProgress(progress); });
}

void MultipleAnalyticsService::LogProgressionStart(const std::string& event, const std::string& previousEvent,
                                                   int difficulty) {
    TellAll([&](AnalyticsSink& sink) { sink.LogProgressionStart(event, previousEvent, difficulty); });
}

void MultipleAnalyticsService::LogProgressionEnd(const std::string& event, bool isCompleted,
                                                 TimeSpan duration) {
    // Cuts off fractions of a second, so 59.9 seconds are reported as 59.
    const int seconds = int(std::chrono::duration_cast<std::chrono::seconds>(duration).count());
    TellAll([&](AnalyticsSink& sink) { sink.LogProgressionEnd(event, isCompleted, seconds); });
}

// Has to be called for attribution to work fully, since AttributionSink starts its service only
// then. The other sinks do nothing here.
void MultipleAnalyticsService::OnAdsInitializationFinished() {
    TellAll([](AnalyticsSink& sink) { sink.OnAdsInitializationFinished(); });
}

void MultipleAnalyticsService::OnConversionData(const ConversionData& data) {
    Log::Message("[Analytics] Conversion data success: {}", Json::Serialize(data));
    std::vector<AnalyticsParameter> parameters;
    // Only these three values are reported, though the log line above has all the data. A key
    // without text is left out, and the event is logged even if none is found.
    for (const char* key : {"campaign_id", "campaign", "media_source"})
        if (const auto text = TextIn(data, key)) parameters.push_back({key, *text});
    LogEvent(AnalyticsEventNames::AppsflyerConversionSuccess, parameters);
}
