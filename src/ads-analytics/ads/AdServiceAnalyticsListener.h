#pragma once

#include "ads-analytics/ads/AdShowResult.h"
#include "framework/time/DateTime.h"
#include "outside/ads/TestAdNetwork.h"

class IAnalytics;

// Reports the ads of one format to analytics.
class AdServiceAnalyticsListener {
public:
    AdServiceAnalyticsListener(AdFormat format, IAnalytics& analytics);

    void OnRequestSent();
    void OnLoaded();
    void OnLoadFailed();
    void OnExpired();
    void OnClicked(const std::string& placement);
    // For every attempt to show an ad; attempts that a rule forbids aren't reported.
    void OnOpportunity(const AdShowResult& result);
    void OnShown(const std::string& placement);
    void OnShowFailed(const ShowFailure& failure);

private:
    int MillisecondsSinceRequest() const;

    std::string _format;
    IAnalytics& _analytics;
    DateTime _requestedAt = DateTime::FromUnixSeconds(0);
};
