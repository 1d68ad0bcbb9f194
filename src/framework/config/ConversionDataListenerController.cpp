/*
 * Waits for the install's attribution data, passes the known parts to analytics and then has the
 * remote values fetched again. A stored flag spans the runs: once data has arrived, later runs
 * don't even subscribe.
 */
#include "framework/config/ConversionDataListenerController.h"

#include "framework/analytics/IAnalytics.h"
#include "framework/config/RemoteConfigService.h"

ConversionDataListenerController::ConversionDataListenerController(IAnalytics& analytics,
                                                                   IConversionDataEvents& events,
                                                                   StorageFactory& storages,
                                                                   RemoteConfigService& remoteConfig)
    : _analytics(analytics),
      _events(events),
      _isReceived(storages.Create("RemoteConfig/conversion_data_received", false)),
      _remoteConfig(remoteConfig) {}

void ConversionDataListenerController::Initialize() {
    if (!_isReceived->Load())
        Listen(_events.OnConversionDataSuccess, &ConversionDataListenerController::OnConversionData);
}

void ConversionDataListenerController::OnConversionData(const ConversionData& data) {
    // Saved before the content is looked at, so data without a known key also counts as received.
    _isReceived->Save(true);
    StopListening();
    // Data that gave nothing to report causes no fetch either.
    if (Report(data)) _remoteConfig.ForceFetchNewValues();
}

bool ConversionDataListenerController::Report(const ConversionData& data) {
    struct Reported {
        const char* key;
        const char* parameter;
        const char* userProperty;
    };
    // For example, "media_source" = "x" becomes the event parameter "source" and the user property
    // "install_source"; a null userProperty means that only the event gets the value.
    static constexpr Reported reported[] = {
        {"campaign_id", "campaign_id", nullptr},
        {"campaign", "campaign", "install_campaign"},
        {"media_source", "source", "install_source"},
    };
    std::vector<AnalyticsParameter> parameters;
    for (const auto& [key, parameter, userProperty] : reported) {
        const auto text = TextIn(data, key);
        if (!text) continue;
        parameters.push_back({parameter, *text});
        if (userProperty) _analytics.SetUserProperty(userProperty, *text);
    }
    if (parameters.empty()) return false;
    _analytics.LogEvent("appsflyer_conversion_data", parameters);
    return true;
}
