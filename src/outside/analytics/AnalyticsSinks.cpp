/*
 * Turns analytics reports into JSON records, written to a separate file for each service. Plain
 * events go through LogEvent, which asks Takes whether the service wants the event, converts each
 * value with FormOf and adds the experiment tags. Reports with a format of their own call Write
 * directly and so skip both the filter and the tags, unless they add the tags themselves. The
 * attribution service has to be initialized before PlayerSink starts, because that sink needs the
 * install id.
 */
#include "outside/analytics/AnalyticsSinks.h"

#include "engine/core/Strings.h"
#include "framework/Result.h"
#include "framework/app/StatsService.h"
#include "outside/attribution/AttributionService.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

using namespace AnalyticsEventNames;

// The events that PlayerSink accepts.
constexpr std::string_view AllowListEvents[] = {
    LoGameStart,
    LoGameEnd,
    GameStart,
    GameEnd,
    GameResume,
    NewBestScore,
    NewBestCombo,
    UnlockFeature,
    AccessAdventure,
    SettingsChange,
    AdRequestSent,
    AdLoaded,
    AdLoadFailed,
    AdClicked,
    AdOpportunityTriggered,
    AdExpired,
    AdShow,
    AdShowFailed,
    NotificationDelivered,
    NotificationOpened,
    AppLoadingTime,
    UserRating,
    ScreenView,
    ButtonInteraction,
    RemoteConfigChange,
    AppStart,
    FpsDrop,
    UserFunnel,
    ItemTransaction,
    CurrencyBalance,
    PurchaseStarted,
    PurchaseFailure,
    PurchaseSuccess,
    IapClick,
    IapSuccess,
    IapFail,
    CampaignDetails,
    ExperimentAssignment,
    "blaster_cancelled",
    "blaster_clicked",
    "blaster_finished",
    "blaster_tutor_finished",
    "blaster_tutor_started",
    "daily_reward",
    "hook_cancelled",
    "hook_clicked",
    "hook_finished",
    "hook_tutor_finished",
    "hook_tutor_started",
    "init_tutor_finished",
    "init_tutor_started",
    "interstitial_displayed",
    "interstitial_finished",
    "interstitial_requested",
    "interstitial_started",
    "level_fail",
    "level_finished",
    "level_quit",
    "level_restarted",
    "level_started",
    "magnet_cancelled",
    "magnet_clicked",
    "magnet_finished",
    "magnet_tutor_finished",
    "magnet_tutor_started",
    "menu_anim_end",
    "stars_anim_end",
};

// Picks the TextOf overload for the type that the variant holds, so the result is a JSON string
// even for a number or a bool.
static std::string TextForm(const AnalyticsValue& value) {
    return std::visit([](const auto& held) { return TextOf(held); }, value);
}

// Keeps the held type, so a bool stays a JSON boolean and a number stays a JSON number.
static JsonValue OwnForm(const AnalyticsValue& value) {
    return std::visit([](const auto& held) { return JsonValue(held); }, value);
}

// Replaces the whole set, so experiments missing from the new list lose their tags. Experiment
// "shop" with variant "b" becomes "exp_shop": "b", and if an id occurs twice, the last variant
// stays.
void AnalyticsSink::SetActiveExperiments(const std::vector<ExperimentInfo>& experiments) {
    _experiments.clear();
    for (const auto& [experiment, variant] : experiments) _experiments["exp_" + experiment] = variant;
}

void AnalyticsSink::LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) {
    if (!Takes(name)) return;
    JsonValue event = {{"event", name}};
    // The "parameters" object is created by the first assignment, so an event with neither
    // parameters nor experiments is written without that key.
    for (const auto& [parameter, value] : parameters) event["parameters"][parameter] = FormOf(value);
    // Has to follow the loop above, since the later assignment replaces an equal key. Variants are
    // already strings and need no FormOf.
    for (const auto& [tag, variant] : _experiments) event["parameters"][tag] = variant;
    Write(event);
}

// Logged as an ordinary event, so Takes can reject it and the experiment tags are added. Uptime
// and revenue are converted to text here, which makes them strings even for services whose FormOf
// keeps numbers. The uptime is in whole milliseconds, so 90 seconds count as 90000.
void AnalyticsSink::LogAdImpression(const AdImpression& impression) {
    const auto uptime = std::chrono::duration_cast<std::chrono::milliseconds>(_stats.SessionDuration());
    LogEvent(Impression, {{"country", impression.country},
                          {"ad_unit", impression.adUnit},
                          {"placement", impression.placement},
                          {"ad_type", impression.adType},
                          {"revenue_precision", impression.revenuePrecision},
                          {"network_placement", impression.networkPlacement},
                          {"dsp_name", impression.dspName},
                          {"session_id", _stats.SessionId()},
                          {"session_uptime", TextOf(uptime.count())},
                          {"revenue", TextOf(impression.revenue)},
                          {"network_name", impression.networkName}});
}

// The default for services without a dedicated call for progress. PlayerSink overrides this and
// the two methods below.
void AnalyticsSink::LogTutorialProgress(TutorialProgress progress) {
    LogEvent("tutorial", {{"tutorial_step", progress.step}});
}

void AnalyticsSink::LogProgressionStart(const std::string& event, const std::string& previousEvent,
                                        int difficulty) {
    LogEvent("progression_start",
             {{"event_name", event}, {"previous_event_name", previousEvent}, {"difficulty", difficulty}});
}

// The types written depend on FormOf: for a completed run of 30 seconds, EventSink writes success
// as text and duration as a number, while AttributionSink writes both as text.
void AnalyticsSink::LogProgressionEnd(const std::string& event, bool isCompleted, int seconds) {
    LogEvent("progression_finish", {{"event_name", event}, {"success", isCompleted}, {"duration", seconds}});
}

// The service supports only numbers and strings.
JsonValue EventSink::FormOf(const AnalyticsValue& value) const {
    // Only a bool needs converting, because JSON has its own type for it; everything else keeps
    // its type.
    return std::holds_alternative<bool>(value) ? JsonValue(TextForm(value)) : OwnForm(value);
}

// Properties are always sent as text, even numbers, unlike the event parameters of this service.
// They are no events, so no experiment tags are added.
void EventSink::SetUserProperty(std::string_view name, const AnalyticsValue& value) {
    Write({{"user_property", name}, {"value", TextForm(value)}});
}

// Goes through LogEvent and so carries the experiment tags.
void EventSink::LogAdRevenue(const AdRevenue& revenue) {
    LogEvent("ad_impression", {{"ad_platform", revenue.platform},
                               {"ad_source", revenue.networkName},
                               {"ad_unit_name", revenue.adUnit},
                               {"ad_format", revenue.adType},
                               {"value", revenue.revenue},
                               {"currency", revenue.currency}});
}

// Has the layout of an event but is written directly, so values skip FormOf and no experiment tags
// are added.
void EventSink::LogPurchase(const PurchaseRevenue& purchase) {
    Write({{"event", "purchase"},
           {"parameters",
            {{"value", purchase.price},
             {"currency", purchase.currencyCode},
             {"transaction_id", purchase.orderId},
             {"product_id", purchase.productId}}}});
}

// Only prepares the service; it starts in OnAdsInitializationFinished. PlayerSink::Start relies on
// this initialization, so this sink has to be started before that one.
void AttributionSink::Start() {
    _attribution.Initialize(_developerKey, _appId);
    _attribution.collectsConsentData = true;
}

void AttributionSink::OnAdsInitializationFinished() {
    _attribution.Start();
}

JsonValue AttributionSink::FormOf(const AnalyticsValue& value) const {
    return TextForm(value);
}

// The service accepts only the mediation platforms that it knows.
static const char* MediationNetworkOf(const AdRevenue& revenue) {
    // The comparison ignores case, so "AppLovinMAX" gives "ApplovinMax", while any other platform,
    // or an empty one, gives "Custom".
    return InLowerCase(revenue.platform) == "applovinmax" ? "ApplovinMax" : "Custom";
}

// Ad revenue has its own record here instead of an event, so the tags that LogEvent would add are
// merged by hand.
void AttributionSink::LogAdRevenue(const AdRevenue& revenue) {
    JsonValue details = {{"ad_unit", revenue.adUnit},
                         {"placement", revenue.placement},
                         {"ad_type", revenue.adType},
                         {"revenue_precision", revenue.revenuePrecision},
                         {"network_placement", revenue.networkPlacement}};
    // The country is optional: the key is left out rather than sent empty.
    if (!revenue.country.empty()) details["country"] = revenue.country;
    // Added last, so that a tag replaces a detail with the same key, as in LogEvent.
    for (const auto& [tag, variant] : Experiments()) details[tag] = variant;
    Write({{"ad_revenue", revenue.revenue},
           {"currency", revenue.currency},
           {"network", revenue.networkName},
           {"mediation", MediationNetworkOf(revenue)},
           {"parameters", std::move(details)}});
}

// Throws rather than run without an id, which keeps this sink from being used. Otherwise the id is
// written as a user property before any events of this sink.
void PlayerSink::Start() {
    if (!_attribution.IsInitialized())
        throw std::runtime_error("Players are known by their install id, so attribution has to start first");
    SetUserProperty(UserPropertyName::AdTrackerId, _attribution.InstallId());
}

// Only LogEvent asks this, so the dedicated records below are written whatever the list contains.
// Names have to match exactly, including case, and a new event needs an entry in the list unless
// all events are accepted.
bool PlayerSink::Takes(std::string_view event) const {
    return _takesAllEvents || std::ranges::find(AllowListEvents, event) != std::end(AllowListEvents);
}

// Keeps bools as JSON booleans, unlike EventSink.
JsonValue PlayerSink::FormOf(const AnalyticsValue& value) const {
    return OwnForm(value);
}

// Keeps the type of the value, where EventSink would send text.
void PlayerSink::SetUserProperty(std::string_view name, const AnalyticsValue& value) {
    Write({{"user_property", name}, {"value", OwnForm(value)}});
}

void PlayerSink::LogAdRevenue(const AdRevenue& revenue) {
    Write({{"ad_revenue", revenue.revenue},
           {"network", revenue.networkName},
           {"placement", revenue.placement},
           {"ad_unit", revenue.adUnit}});
}

void PlayerSink::LogPurchase(const PurchaseRevenue& purchase) {
    Write({{"payment", purchase.price},
           {"currency", purchase.currencyCode},
           {"order", purchase.orderId},
           {"product", purchase.productId}});
}

// Replaces the plain "tutorial" event of the base class with a dedicated record, which the allow
// list cannot drop.
void PlayerSink::LogTutorialProgress(TutorialProgress progress) {
    Write({{"tutorial_step", progress.step}});
}

// The name of the started event is the value of "progression_start" itself, and the previous event
// becomes its "source".
void PlayerSink::LogProgressionStart(const std::string& event, const std::string& previousEvent,
                                     int difficulty) {
    Write({{"progression_start", event}, {"source", previousEvent}, {"difficulty", difficulty}});
}

void PlayerSink::LogProgressionEnd(const std::string& event, bool isCompleted, int seconds) {
    Write({{"progression_end", event}, {"success", isCompleted}, {"duration", seconds}});
}
