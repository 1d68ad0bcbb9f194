#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"

#include <string>

class AdsService;
struct GeneralConfig;

// The game's interface for advertisements. Without an ad to show, the game simply continues.
class AdsManager final : public ITickable, public Kept, public EventListener {
public:
    AdsManager(AdsService& ads, IConfigProvider<GeneralConfig>& generalConfig);

    // Completes when the ad is closed, or when none can be shown.
    Task<> ShowInterstitial(std::string placement);
    // True when the ad was watched to its end, so that its reward is due. False while another one is shown.
    Task<bool> ShowRewardedAd(std::string placement);
    Event<> OnRewardedAdWatched;  // to its end
    // To be checked before offering an ad; also starts loading one if none is ready.
    bool CanShowRewardedAd(const std::string& placement) const;
    bool IsRewardedAdAvailable() const { return CanShowRewardedAd("rewarded"); }
    bool IsRewardedAdReady() const;  // the same without side effects, for polling
    // Raised when the availability may have changed.
    Event<> OnRewardedAdAvailableChanged;

    void ShowBanner();
    void HideBanner();
    bool IsBannerVisible() const { return _isBannerVisible; }
    // Returns false and keeps the banner if the configuration wants it to stay.
    bool TryHideBanner();
    bool KeepsBanner() const;
    void ShowMrecView(const std::string& placement);
    void HideMrecView();

    void Tick() override;

private:
    enum class BannerCall { None, Show, Hide };
    bool IsRepeated(BannerCall call);

    AdsService& _ads;
    IConfigProvider<GeneralConfig>& _generalConfig;
    bool _isShowingRewarded = false;
    bool _wasAvailable = false;
    bool _isBannerVisible = false;
    BannerCall _lastCall = BannerCall::None;
    double _lastCallAt = 0;
    double _checkAt = 0;
};
