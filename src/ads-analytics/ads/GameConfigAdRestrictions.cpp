/*
 * Decides whether an ad may be shown by comparing a configured value with the player's level, the
 * placement or a clock. Each check falls back to a value that allows the ad when there is no
 * configuration. The function at the end registers the rules and ties each one to a format and a
 * configuration member.
 */
#include "ads-analytics/ads/GameConfigAdRestrictions.h"

#include "engine/container/Container.h"
#include "engine/core/Clock.h"
#include "framework/app/StatsService.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/config/GameConfigEntryProvider.h"
#include "liveops/levels/ILevelProgressionService.h"

#include <algorithm>

bool AdsLevelRequiredRestriction::Allows(const std::string&) {
    // The configured level itself is included: with 5, level 4 is refused and level 5 allowed.
    return _levels.GetCurrentLevelNumber() >= Value().value_or(0);
}

bool AdsPlacementEnabledRestriction::Allows(const std::string& placement) {
    // The configured list is itself optional, so this merges "no configuration" with "no list".
    // Both allow each placement, as does an empty list.
    const auto enabled = Value().value_or(std::nullopt);
    return !enabled || enabled->empty() || std::ranges::find(*enabled, placement) != enabled->end();
}

bool AdsCoolOffRestriction::Allows(const std::string&) {
    return Clock::Get().RealTime() >= _end;
}

void AdsCoolOffRestriction::ProcessAdShowResult(const AdShowResult& result) {
    if (!result) return;
    // The end is fixed when the ad succeeds: at 100 s with a pause of 30 s, ads are refused until
    // 130 s, even if the configuration changes meanwhile.
    if (const auto coolOff = Value()) _end = Clock::Get().RealTime() + TotalSeconds(*coolOff);
}

// Ads are allowed when the clock was set back to before the install.
bool AdsCoolOffFromInstallRestriction::Allows(const std::string&) {
    // Both times are made universal, so that a change of time zone does not alter the age.
    const TimeSpan age = _time.Now().ToUniversal() - _stats.InstallDate().ToUniversal();
    return age < TimeSpan() || age >= Value().value_or(TimeSpan());
}

bool AdsCoolOffFromSessionStartRestriction::Allows(const std::string&) {
    // Compares the clock directly with the pause, which takes the clock's zero as the start of the
    // session.
    return Clock::Get().RealTime() >= TotalSeconds(Value().value_or(TimeSpan()));
}

void RegisterAdRestrictions(ContainerBuilder& builder) {
    builder.Add<GameConfigEntryProvider<AdsConfig>>(&SharedGameConfig::adsConfig)
        .As<IConfigProvider<AdsConfig>>();
    const auto interstitial = AdFormat::Interstitial;
    builder.Add<AdsLevelRequiredRestriction>(interstitial, &AdsConfig::interstitialEnableFromLevelX)
        .As<IAdsRestriction>();
    builder.Add<AdsPlacementEnabledRestriction>(interstitial, &AdsConfig::interstitialEnabledPlacements)
        .As<IAdsRestriction>();
    builder.Add<AdsCoolOffRestriction>(interstitial, &AdsConfig::interstitialCoolOff).As<IAdsRestriction>();
    builder.Add<AdsCoolOffFromInstallRestriction>(interstitial, &AdsConfig::interstitialCoolOffFromInstall)
        .As<IAdsRestriction>();
    builder
        .Add<AdsCoolOffFromSessionStartRestriction>(interstitial,
                                                    &AdsConfig::interstitialCoolOffFromSessionStart)
        .As<IAdsRestriction>();
    // Banners get only the level rule; rewarded ads and rectangles get none here.
    builder.Add<AdsLevelRequiredRestriction>(AdFormat::Banner, &AdsConfig::bannerEnableFromLevelX)
        .As<IAdsRestriction>();
}
