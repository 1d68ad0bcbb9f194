/*
 * Builds the four ad services from the mediation configuration and local settings, then starts the
 * ad network in the background. The constructor fixes which formats and banner units are on for
 * the session, while the full-screen waterfalls are read again through a source function. Start
 * requires attribution to be initialized, waits for the network's answer and only then initializes
 * the services. Afterwards each paid impression is passed to analytics and to this class's own
 * events. Dispose cancels the wait and shuts the services down.
 */
#include "ads-analytics/ads/AdsService.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "framework/config/ConfigProviders.h"
#include "framework/config/RemoteConfigProvider.h"
#include "outside/analytics/MultipleAnalyticsService.h"
#include "outside/attribution/AttributionService.h"
#include "outside/crashes/CrashReporter.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

struct AdsSettings {
    int enabledAdTypes = 1;        // a bit mask of formats
    bool adsReviewEnabled = true;  // networks may review the ads they have shown
    std::string maxSdkKey;

    RECORD(AdsSettings, (enabledAdTypes), (adsReviewEnabled), (maxSdkKey))

    bool Has(AdFormat format) const {
        // Indexed by AdFormat, whose order differs from that of the bits. A mask of 5 contains 1
        // and 4 and so turns on interstitial and rewarded ads; the default of 1 turns on
        // interstitials alone.
        static constexpr int bits[] = {1, 4, 2, 8};
        return enabledAdTypes & bits[std::size_t(format)];
    }
};

struct MaxAdsSettings {
    std::string adsConfigFallbackJson;  // the default of the remote value "ads_max_config"

    RECORD(MaxAdsSettings, (adsConfigFallbackJson))
};

// Gives the bundled configuration only if it parses and names an ad unit. Blank text, broken JSON
// or a configuration without units all end in an empty object, so the result is never null.
ConfigOf<MaxAdsConfig> ReadFallback(const ConfigProviderFactory& settings) {
    const auto own = settings.LoadSettings<MaxAdsSettings>("MaxAdsSettings");
    if (own && !Json::IsBlank(own->adsConfigFallbackJson)) {
        try {
            const auto json = JsonValue::parse(own->adsConfigFallbackJson);
            const auto config = Json::Read<ConfigOf<MaxAdsConfig>>(json);
            if (config && config->HasAdUnits()) return config;
        } catch (const std::exception& error) {
            Log::Warning("#ads.Max - Failed to parse the bundled ads_max_config JSON: {}", error.what());
        }
    }
    return std::make_shared<const MaxAdsConfig>();
}

// Binds the network to one format, so that the inventory can work with unit ids alone.
class NetworkLoader final : public IMaxAdUnitLoader {
public:
    NetworkLoader(TestAdNetwork& network, AdFormat format) : _network(network), _format(format) {}

    bool IsReady(const std::string& unit) const override { return _network.IsReady(_format, unit); }
    void Load(const std::string& unit) override { _network.Load(_format, unit); }
    void SetExtraParameter(const std::string& unit, const std::string& key,
                           const std::string& value) override {
        _network.SetExtraParameter(_format, unit, key, value);
    }

private:
    TestAdNetwork& _network;
    AdFormat _format;
};

}  // namespace

AdsService::AdsService(MultipleAnalyticsService& analytics, AttributionService& attribution,
                       TestAdNetwork& network, CrashReporter& crashes, const ConfigProviderFactory& settings,
                       const RemoteConfigProviderFactory& remote, const StatsService& stats,
                       const std::vector<IAdsRestriction*>& restrictions)
    : _analytics(analytics),
      _attribution(attribution),
      _network(network),
      _crashes(crashes),
      _mediation(remote.Create<MaxAdsConfig>("ads_max_config", ReadFallback(settings))),
      _config(_mediation->GetConfig()) {
    // The rest of the class dereferences _config without checking, so a missing configuration
    // becomes an empty one.
    if (!_config) _config = std::make_shared<const MaxAdsConfig>();
    const bool hasUnits = _config->HasAdUnits();
    if (!hasUnits)
        Log::Error(
            "#ads.Max - Neither 'ads_max_config' nor the bundled configuration names a MAX ad unit. Ads are "
            "disabled for this session.");
    const auto loaded = settings.LoadSettings<AdsSettings>("AdsSettings");
    // Missing settings mean the defaults above, with an empty key.
    const AdsSettings ads = loaded ? *loaded : AdsSettings();

    // The member pointer selects the interstitial or the rewarded block, so one function can build
    // both services.
    const auto makeFullscreen = [&](AdFormat format,
                                    std::shared_ptr<const MaxWaterfallConfig> MaxAdsConfig::*block) {
        // A missing block becomes an empty waterfall, which has no units and thus turns the format
        // off below.
        const auto atStart =
            (*_config).*block ? (*_config).*block : std::make_shared<const MaxWaterfallConfig>();
        // Reads the configuration at every call, so a newer waterfall can be picked up during the
        // session. If the newer one lacks this block, the block from the start is used. The
        // captures are copies, so the function doesn't depend on this object.
        const MaxWaterfallConfigSource source = [mediation = _mediation, block, atStart] {
            const auto now = mediation->GetConfig();
            return now && (*now).*block ? (*now).*block : atStart;
        };
        // Decided once from the waterfall at the start; a later one that gains units doesn't turn
        // the format on.
        const bool isOn = ads.Has(format) && atStart->HasAdUnits();
        // The service and its rules get the same flag. Without any unit in the whole configuration
        // there is no inventory, and the service receives null.
        return std::make_unique<FullscreenAdsService>(
            format, isOn, AdsRestrictionChain(format, isOn, restrictions, remote, stats), analytics, network,
            hasUnits ? MakeAdInventory(source, _config->extraParameterKey,
                                       std::make_unique<NetworkLoader>(network, format))
                     : nullptr,
            remote.Create<bool>("ads_rewarded_always_grand_reward", false));
    };
    const auto makeBanner = [&](AdFormat format, const MaxAdViewConfig& view) {
        // A format that is off gets an empty unit, which also marks it as off in its rules. A
        // format that is on but has no unit configured ends up the same way.
        const std::string unit = ads.Has(format) ? view.adUnit.idAndroid : std::string();
        return std::make_unique<BannerAds>(
            format, unit, hasUnits, AdsRestrictionChain(format, !unit.empty(), restrictions, remote, stats),
            analytics, network);
    };
    _banner = makeBanner(AdFormat::Banner, _config->banner);
    _mrec = makeBanner(AdFormat::MRec, _config->mrec);
    _interstitial = makeFullscreen(AdFormat::Interstitial, &MaxAdsConfig::interstitial);
    _rewarded = makeFullscreen(AdFormat::Rewarded, &MaxAdsConfig::rewarded);
    // Sent only to switch the review off; otherwise the network keeps its own default.
    if (!ads.adsReviewEnabled) network.SetExtraParameter("ads_review_enabled", "false");
    // Comes last because StartNetwork uses the services made above. Nobody awaits the task, so
    // Start handles its exceptions itself.
    Start(ads.maxSdkKey).Forget();
}

void AdsService::Dispose() {
    // Cancelled first, as StartNetwork may still be waiting with this token and would go on to
    // initialize the services.
    _life.Cancel();
    _interstitial->Dispose();
    _rewarded->Dispose();
    _banner->Dispose();
    _mrec->Dispose();
    StopListening();
}

// A failure leaves the game without ads.
Task<> AdsService::Start(std::string networkKey) {
    try {
        // Subscribed before the wait for the network, so that conversion data arriving meanwhile
        // is counted.
        Listen(_attribution.OnConversionDataSuccess, &AdsService::OnConversionData);
        if (_config->HasAdUnits()) co_await StartNetwork(std::move(networkKey));
        // Also reached when there are no units and the network was never started, but not after an
        // exception.
        _analytics.OnAdsInitializationFinished();
    } catch (const std::exception& error) {
        Log::Error("[AdsService] {}", error.what());
        _crashes.Report(error);
    }
}

Task<> AdsService::StartNetwork(std::string key) {
    // Thrown into Start, which logs and reports it; the game goes on.
    if (!_attribution.IsInitialized())
        throw std::runtime_error("Initialize AppsFlyer before calling IAdsService Initialize");
    // The list in the init block wins over the top-level one, which is used only when the former
    // is empty.
    const std::string& bidding = _config->init.disableB2bAdUnitIds.empty()
                                     ? _config->disableB2bAdUnitIds
                                     : _config->init.disableB2bAdUnitIds;
    if (!bidding.empty()) _network.SetExtraParameter("disable_b2b_ad_unit_ids", bidding);
    if (_config->init.useLegacySafeArea) _network.SetExtraParameter("use_legacy_safe_area", "true");
    const Completion<> initialized;
    // Subscribed before Initialize, as an answer raised during that call would otherwise be missed
    // and the wait would not end.
    const Subscription answer = _network.OnInitialized.Subscribe([initialized] { initialized.Complete(); });
    _network.Initialize(key);
    co_await initialized.Wait(_life.Token());

    // The retry switches and the revenue listener are in place before any service is initialized.
    SwitchOffRetries();
    Listen(_network.OnRevenuePaid, &AdsService::OnRevenuePaid);
    _interstitial->Initialize();
    _rewarded->Initialize();
    _banner->Initialize();
    _mrec->Initialize();
}

void AdsService::SwitchOffRetries() {
    const auto isStep = [](const std::shared_ptr<const MaxWaterfallConfig>& block, const std::string& unit) {
        if (!block) return false;
        // Kept in a variable because the found iterator and the end must belong to the same list.
        const auto steps = block->Steps();
        return std::ranges::find(steps, unit, &MaxAdUnitConfig::idAndroid) != steps.end();
    };
    const auto& own = _config->postInit.disableAutoRetriesAdUnitIds;
    // A non-empty list in postInit replaces the top-level one entirely; the two are not merged.
    for (const std::string& unit : own.empty() ? _config->disableAutoRetriesAdUnitIds : own) {
        std::optional<AdFormat> format;
        // A banner or MRec that isn't configured has an empty id too, and an empty entry would
        // match it.
        if (unit.empty()) continue;
        // The first match wins: a unit that occurs in both waterfalls is treated as rewarded. A
        // unit found nowhere is skipped, since the network needs its format.
        if (unit == _config->banner.adUnit.idAndroid)
            format = AdFormat::Banner;
        else if (unit == _config->mrec.adUnit.idAndroid)
            format = AdFormat::MRec;
        else if (isStep(_config->rewarded, unit))
            format = AdFormat::Rewarded;
        else if (isStep(_config->interstitial, unit))
            format = AdFormat::Interstitial;
        if (format) _network.SetExtraParameter(*format, unit, "disable_auto_retries", "true");
    }
}

// Sends one payment as both revenue and impression, from the same record. Analytics is called
// before the listeners in each pair, and the country is filled in before the first of them.
void AdsService::OnRevenuePaid(const AdImpression& paid) {
    AdRevenue revenue{paid, "ApplovinMax", "USD"};
    revenue.country = _network.CountryCode();
    _analytics.LogAdRevenue(revenue);
    OnRevenueReceived(revenue);
    _analytics.LogAdImpression(revenue);
    OnAdImpressionReceived(revenue);
}

// Only reports how long attribution took; the source of the install is reported elsewhere.
void AdsService::OnConversionData(const ConversionData&) {
    // Seconds become whole milliseconds by rounding, so 12.3456 s gives 12346 rather than 12345.
    const auto milliseconds = std::int64_t(std::nearbyint(Clock::Get().RealTime() * 1000));
    // The count is the number of earlier conversions, as it is raised only after being read.
    _analytics.LogEvent(AnalyticsEventNames::AppsflyerConversionSuccess,
                        {{"time", milliseconds}, {"count", _conversions++}});
}
