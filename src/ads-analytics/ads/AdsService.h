#pragma once

#include "ads-analytics/ads/BannerAds.h"
#include "ads-analytics/ads/FullscreenAdsService.h"
#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "framework/analytics/IConversionDataEvents.h"

#include <memory>

class MultipleAnalyticsService;
class AttributionService;
class ConfigProviderFactory;

// The four ad formats of the ad network. The constructor starts the network; no ad is loaded before that.
class AdsService final : public IDisposable, public EventListener {
public:
    AdsService(MultipleAnalyticsService& analytics, AttributionService& attribution, TestAdNetwork& network,
               const ConfigProviderFactory& settings, const RemoteConfigProviderFactory& remote,
               const StatsService& stats, const std::vector<IAdsRestriction*>& restrictions);

    FullscreenAdsService& Interstitial() { return *_interstitial; }
    FullscreenAdsService& Rewarded() { return *_rewarded; }
    BannerAds& Banner() { return *_banner; }
    BannerAds& MRec() { return *_mrec; }

    // The network's own screen for developers.
    void ShowMediationDebugger() { _network.ShowDebugger(); }

    void Dispose() override;

private:
    void Start(const std::string& networkKey);
    void OnNetworkInitialized();
    void SwitchOffRetries();
    void OnRevenuePaid(const AdRevenue& paid);
    void OnConversionData(const ConversionData& data);

    MultipleAnalyticsService& _analytics;
    AttributionService& _attribution;
    TestAdNetwork& _network;
    std::shared_ptr<IConfigProvider<MaxAdsConfig>> _mediation;
    ConfigOf<MaxAdsConfig> _config;  // as of construction

    std::unique_ptr<FullscreenAdsService> _interstitial, _rewarded;
    std::unique_ptr<BannerAds> _banner, _mrec;
    int _conversions = 0;
};
