#include "ads-analytics/ads/GameConfigAdRestrictions.h"

#include "engine/container/Container.h"
#include "engine/core/Clock.h"
#include "framework/app/StatsService.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/config/GameConfigEntryProvider.h"
#include "liveops/levels/ILevelProgressionService.h"

#include <algorithm>

bool AdsLevelRequiredRestriction::Allows(const std::string&) {
    const auto config = Config();
    return !config || _levels.GetCurrentLevelNumber() >= (*config).*_firstLevel;
}

bool AdsPlacementEnabledRestriction::Allows(const std::string& placement) {
    const auto config = Config();
    if (!config || !config->interstitialEnabledPlacements) return true;
    const auto& enabled = *config->interstitialEnabledPlacements;
    return enabled.empty() || std::ranges::find(enabled, placement) != enabled.end();
}

bool AdsCoolOffRestriction::Allows(const std::string&) {
    return Clock::Get().RealTime() >= _end;
}

void AdsCoolOffRestriction::ProcessAdShowResult(const AdShowResult& result) {
    if (!result) return;
    if (const auto config = Config())
        _end = Clock::Get().RealTime() + TotalSeconds(config->interstitialCoolOff);
}

// Ads are allowed when the clock was set back to before the install.
bool AdsCoolOffFromInstallRestriction::Allows(const std::string&) {
    const auto config = Config();
    const TimeSpan age = _time.Now().ToUniversal() - _stats.InstallDate().ToUniversal();
    return !config || age < TimeSpan() || age >= config->interstitialCoolOffFromInstall;
}

bool AdsCoolOffFromSessionStartRestriction::Allows(const std::string&) {
    const auto config = Config();
    return !config || Clock::Get().RealTime() >= TotalSeconds(config->interstitialCoolOffFromSessionStart);
}

void RegisterAdRestrictions(ContainerBuilder& builder) {
    builder.Add<GameConfigEntryProvider<AdsConfig>>(&SharedGameConfig::adsConfig)
        .As<IConfigProvider<AdsConfig>>();
    const auto interstitial = AdFormat::Interstitial;
    builder.Add<AdsLevelRequiredRestriction>(interstitial, &AdsConfig::interstitialEnableFromLevelX)
        .As<IAdsRestriction>();
    builder.Add<AdsPlacementEnabledRestriction>(interstitial).As<IAdsRestriction>();
    builder.Add<AdsCoolOffRestriction>(interstitial).As<IAdsRestriction>();
    builder.Add<AdsCoolOffFromInstallRestriction>(interstitial).As<IAdsRestriction>();
    builder.Add<AdsCoolOffFromSessionStartRestriction>(interstitial).As<IAdsRestriction>();
    builder.Add<AdsLevelRequiredRestriction>(AdFormat::Banner, &AdsConfig::bannerEnableFromLevelX)
        .As<IAdsRestriction>();
}
