/*
 * Stands between the game and the ad services and turns their results and exceptions into plain
 * answers. Full-screen ads run as tasks that log an exception and still end normally, while banner
 * calls first pass a filter for repeats. Tick compares the polled readiness of the rewarded ad
 * with the last value and raises the change event when they differ. A readiness event from the
 * service doesn't raise it directly, but makes the next Tick check at once.
 */
#include "ads-analytics/AdsManager.h"

#include "SharedCode/Configs/GeneralConfig.h"
#include "ads-analytics/ads/AdsService.h"
#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"

// Repeated banner calls within this time are ignored.
constexpr double RepeatSeconds = 1;
// The availability is polled at this interval, as no event is raised when a pause between ads ends.
constexpr double CheckSeconds = 1;

AdsManager::AdsManager(AdsService& ads, IConfigProvider<GeneralConfig>& generalConfig)
    : _ads(ads), _generalConfig(generalConfig) {
    Listen(_ads.Rewarded().OnReadyChanged, [this] { _checkAt = 0; });
}

Task<> AdsManager::ShowInterstitial(std::string placement) {
    try {
        co_await _ads.Interstitial().Show(placement);
    } catch (const std::exception& error) {
        Log::Warning("[AdsManager] Interstitial show threw: {}", error.what());
    }
}

Task<bool> AdsManager::ShowRewardedAd(std::string placement) {
    // A second call during a running ad ends here and leaves the flag set, for the first call to
    // clear.
    if (std::exchange(_isShowingRewarded, true)) co_return false;
    bool isEarned = false;
    try {
        isEarned = (co_await _ads.Rewarded().Show(placement)).IsSuccess();
    } catch (const std::exception& error) {
        Log::Warning("[AdsManager] Rewarded show threw: {}", error.what());
    }
    // Reached after an exception too, and done before the event, so that a listener can start
    // another ad.
    _isShowingRewarded = false;
    if (isEarned) Guarded("AdsManager", [&] { OnRewardedAdWatched(); });
    co_return isEarned;
}

bool AdsManager::CanShowRewardedAd(const std::string& placement) const {
    return _ads.Rewarded().CanShow(placement).IsSuccess();
}

bool AdsManager::IsRewardedAdReady() const {
    return _ads.Rewarded().IsReady("rewarded");
}

void AdsManager::Tick() {
    if (Clock::Get().UnscaledTime() < _checkAt) return;
    _checkAt = Clock::Get().UnscaledTime() + CheckSeconds;
    const bool isAvailable = IsRewardedAdReady();
    if (std::exchange(_wasAvailable, isAvailable) != isAvailable) OnRewardedAdAvailableChanged();
}

bool AdsManager::IsRepeated(BannerCall call) {
    const double now = Clock::Get().UnscaledTime();
    // An ignored call doesn't move the window: after Show at 5.0, Show at 5.6 is dropped and Show
    // at 6.0 passes. Hide at 5.6 would pass, as it differs from the last call.
    if (call == _lastCall && now < _lastCallAt + RepeatSeconds) return true;
    _lastCall = call;
    _lastCallAt = now;
    return false;
}

void AdsManager::ShowBanner() {
    if (!IsRepeated(BannerCall::Show)) _isBannerVisible = _ads.Banner().Show("banner").IsSuccess();
}

void AdsManager::HideBanner() {
    if (IsRepeated(BannerCall::Hide)) return;
    _ads.Banner().Hide();
    _isBannerVisible = false;
}

bool AdsManager::TryHideBanner() {
    if (KeepsBanner()) return false;
    HideBanner();
    // Also true when HideBanner dropped the call as a repeat.
    return true;
}

bool AdsManager::KeepsBanner() const {
    const auto config = _generalConfig.GetConfig();
    // Without a configuration the banner may be hidden.
    return config && config->alwaysShowBanner;
}

void AdsManager::ShowMrecView(const std::string& placement) {
    _ads.MRec().Show(placement.empty() ? "mrec" : placement);
}

void AdsManager::HideMrecView() {
    _ads.MRec().Hide();
}
