#pragma once

#include "ads-analytics/ads/AdShowResult.h"
#include "framework/time/DateTime.h"
#include "outside/ads/TestAdNetwork.h"

class IAnalytics;

// Tells analytics what becomes of the ads of one format.
class AdEvents {
public:
    AdEvents(AdFormat format, IAnalytics& analytics);

    void OnRequestSent();
    void OnLoaded();
    void OnLoadFailed();
    void OnExpired();
    void OnClicked(const std::string& placement);
    // The game wanted to show one. A rule that forbade it makes this no missed opportunity.
    void OnOpportunity(const AdShowResult& result);
    void OnShown(const std::string& placement);
    void OnShowFailed(const ShowFailure& failure);

private:
    int MillisecondsSinceRequest() const;

    std::string _format;
    IAnalytics& _analytics;
    DateTime _requestedAt = DateTime::FromUnixSeconds(0);
};
