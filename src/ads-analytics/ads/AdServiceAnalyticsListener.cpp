/*
 * Turns the life of one format's ads into analytics events, each tagged with the format's name.
 * OnRequestSent stores the time of the request, and OnLoaded and OnLoadFailed report the time
 * passed since then, so it has to be called before them. Only the latest request is remembered.
 * The remaining methods depend on their arguments and the format alone.
 */
#include "ads-analytics/ads/AdServiceAnalyticsListener.h"

#include "framework/analytics/IAnalytics.h"

#include <algorithm>
#include <limits>

static const char* NameOf(AdFormat format) {
    // Indexed by the value of AdFormat, so the order must follow the enum; a new format needs an
    // entry here, or the index runs past the end.
    static constexpr const char* names[] = {"interstitial", "rewarded_video", "banner", "mrec"};
    return names[std::size_t(format)];
}

AdServiceAnalyticsListener::AdServiceAnalyticsListener(AdFormat format, IAnalytics& analytics)
    : _format(NameOf(format)), _analytics(analytics) {}

void AdServiceAnalyticsListener::OnRequestSent() {
    _requestedAt = DateTime::UtcNow();
    _analytics.LogEvent(AnalyticsEventNames::AdRequestSent, {{"ad_format", _format}});
}

int AdServiceAnalyticsListener::MillisecondsSinceRequest() const {
    const auto passed =
        std::chrono::duration_cast<std::chrono::milliseconds>(DateTime::UtcNow() - _requestedAt).count();
    // The limit is 2147483647 ms, about 24.8 days. Without a request the start is 1970, and the
    // far larger span is cut to that limit instead of overflowing the int.
    return int(std::min<std::int64_t>(passed, std::numeric_limits<int>::max()));
}

void AdServiceAnalyticsListener::OnLoaded() {
    _analytics.LogEvent(AnalyticsEventNames::AdLoaded,
                        {{"ad_format", _format}, {"load_time_ms", MillisecondsSinceRequest()}});
}

void AdServiceAnalyticsListener::OnLoadFailed() {
    _analytics.LogEvent(AnalyticsEventNames::AdLoadFailed,
                        {{"ad_format", _format}, {"load_time_ms", MillisecondsSinceRequest()}});
}

void AdServiceAnalyticsListener::OnExpired() {
    _analytics.LogEvent(AnalyticsEventNames::AdExpired, {{"ad_format", _format}});
}

void AdServiceAnalyticsListener::OnClicked(const std::string& placement) {
    _analytics.LogEvent(AnalyticsEventNames::AdClicked, {{"ad_format", _format}, {"placement", placement}});
}

void AdServiceAnalyticsListener::OnOpportunity(const AdShowResult& result) {
    // Only this code is left out. Other failures, such as an ad that isn't loaded, are sent with
    // success false and their reason.
    if (!result && result.Error().code == ShowFailure::RestrictedByRule) return;
    // The placement comes from whichever side of the result exists, and a success carries an empty
    // reason.
    _analytics.LogEvent(AnalyticsEventNames::AdOpportunityTriggered,
                        {{"ad_format", _format},
                         {"placement", result ? result.Value().placement : result.Error().placement},
                         {"success", result.IsSuccess()},
                         {"failure_reason", result ? std::string() : result.Error().ToString()}});
}

void AdServiceAnalyticsListener::OnShown(const std::string& placement) {
    _analytics.LogEvent(AnalyticsEventNames::AdShow, {{"ad_format", _format}, {"placement", placement}});
}

void AdServiceAnalyticsListener::OnShowFailed(const ShowFailure& failure) {
    _analytics.LogEvent(
        AnalyticsEventNames::AdShowFailed,
        {{"ad_format", _format}, {"placement", failure.placement}, {"failure_reason", failure.ToString()}});
}
