#include "ads-analytics/ads/GameConfigAdRestrictions.h"

#include "engine/container/Container.h"
#include "engine/core/Clock.h"
#include "framework/app/StatsService.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/config/GameConfigEntryProvider.h"
#include "liveops/levels/ILevelProgressionService.h"

#include <algorithm>

bool AdsLevelRestriction::Allows(const std::string&) {
    const auto config = Config();
    return !config || _levels.GetCurrentLevelNumber() >= (*config).*_firstLevel;
}

bool AdsPlacementRestriction::Allows(const std::string& placement) {
    const auto config = Config();
    if (!config || !config->interstitialEnabledPlacements) return true;
    const auto& enabled = *config->interstitialEnabledPlacements;
    return enabled.empty() || std::ranges::find(enabled, placement) != enabled.end();
}

bool AdsCoolOffRestriction::Allows(const std::string&) {
    return Clock::Get().RealTime() >= _end;
}

void AdsCoolOffRestriction::ProcessShowResult(const AdShowResult& result) {
    if (!result) return;
    if (const auto config = Config())
        _end = Clock::Get().RealTime() + TotalSeconds(config->interstitialCoolOff);
}

// Ads are allowed when the clock was set back to before the install.
bool AdsAfterInstallRestriction::Allows(const std::string&) {
    const auto config = Config();
    const TimeSpan age = _time.Now().ToUniversal() - _stats.InstallDate().ToUniversal();
    return !config || age < TimeSpan() || age >= config->interstitialCoolOffFromInstall;
}

bool AdsAfterStartRestriction::Allows(const std::string&) {
    const auto config = Config();
    return !config || Clock::Get().RealTime() >= TotalSeconds(config->interstitialCoolOffFromSessionStart);
}

void InstallAdRestrictions(ContainerBuilder& builder) {
    builder.Add<GameConfigEntryProvider<AdsConfig>>(&SharedGameConfig::adsConfig)
        .As<IConfigProvider<AdsConfig>>();
    const auto interstitial = AdFormat::Interstitial;
    builder.Add<AdsLevelRestriction>(interstitial, &AdsConfig::interstitialEnableFromLevelX)
        .As<IAdsRestriction>();
    builder.Add<AdsPlacementRestriction>(interstitial).As<IAdsRestriction>();
    builder.Add<AdsCoolOffRestriction>(interstitial).As<IAdsRestriction>();
    builder.Add<AdsAfterInstallRestriction>(interstitial).As<IAdsRestriction>();
    builder.Add<AdsAfterStartRestriction>(interstitial).As<IAdsRestriction>();
    builder.Add<AdsLevelRestriction>(AdFormat::Banner, &AdsConfig::bannerEnableFromLevelX)
        .As<IAdsRestriction>();
}
