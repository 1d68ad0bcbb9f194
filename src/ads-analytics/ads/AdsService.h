/*
 * Gathers the ad formats of one network behind a single object that owns a service for each.
 * Callers borrow a service and show ads through it, while each paid impression comes back through
 * the two events. The services live exactly as long as this object, so a borrowed reference must
 * not be kept beyond it.
 */
#pragma once

#include "ads-analytics/ads/BannerAds.h"
#include "ads-analytics/ads/FullscreenAdsService.h"
#include "engine/container/EntryPoints.h"
#include "engine/core/Cancellation.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/analytics/IConversionDataEvents.h"

#include <memory>

class MultipleAnalyticsService;
class AttributionService;
class ConfigProviderFactory;
class CrashReporter;

// The four ad formats of the ad network. The constructor starts the network; no ad is loaded before that.
class AdsService final : public IDisposable, public Kept, public EventListener {
public:
    AdsService(MultipleAnalyticsService& analytics, AttributionService& attribution, TestAdNetwork& network,
               CrashReporter& crashes, const ConfigProviderFactory& settings,
               const RemoteConfigProviderFactory& remote, const StatsService& stats,
               const std::vector<IAdsRestriction*>& restrictions);

    // This and the next three dereference without a check, so the services must exist before the
    // first call.
    FullscreenAdsService& Interstitial() { return *_interstitial; }
    FullscreenAdsService& Rewarded() { return *_rewarded; }
    BannerAds& Banner() { return *_banner; }
    BannerAds& MRec() { return *_mrec; }

    // Both are raised for each impression, after analytics was notified.
    Event<const AdRevenue&> OnRevenueReceived;
    Event<const AdImpression&> OnAdImpressionReceived;

    // The network's own screen for developers.
    void ShowMediationDebugger() { _network.ShowDebugger(); }

    void Dispose() override;

private:
    // The keys are taken by value, since a coroutine can outlive the string of its caller.
    Task<> Start(std::string networkKey);
    Task<> StartNetwork(std::string key);
    void SwitchOffRetries();
    void OnRevenuePaid(const AdImpression& paid);
    void OnConversionData(const ConversionData& data);

    // The references are not owned, so what they refer to must outlive this object.
    MultipleAnalyticsService& _analytics;
    AttributionService& _attribution;
    TestAdNetwork& _network;
    CrashReporter& _crashes;
    std::shared_ptr<IConfigProvider<MaxAdsConfig>> _mediation;
    ConfigOf<MaxAdsConfig> _config;  // as of construction

    // Members are destroyed in reverse order, so these go after _life and before the
    // configuration.
    std::unique_ptr<FullscreenAdsService> _interstitial, _rewarded;
    std::unique_ptr<BannerAds> _banner, _mrec;
    int _conversions = 0;
    CancellationSource _life;
};
