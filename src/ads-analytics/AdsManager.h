#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"

#include <string>

class AdsService;
struct GeneralConfig;

// What the game calls to show advertisements. Without an ad to show, play simply goes on.
class AdsManager final : public ITickable, public Kept, public EventListener {
public:
    AdsManager(AdsService& ads, IConfigProvider<GeneralConfig>& generalConfig);

    // Over when the ad is closed, or when there was none.
    Task<> ShowInterstitial(std::string placement);
    // Whether the ad was watched to its end, so that its reward is due. One at a time.
    Task<bool> ShowRewardedAd(std::string placement);
    Event<> OnRewardedAdWatched;  // to its end
    // Ask before offering an ad; asking also sees to it that one is loaded.
    bool CanShowRewardedAd(const std::string& placement) const;
    bool IsRewardedAdAvailable() const { return CanShowRewardedAd("rewarded"); }
    bool IsRewardedAdReady() const;  // the same for those who only look, again and again
    // When the answer may have changed.
    Event<> OnRewardedAdAvailableChanged;

    void ShowBanner();
    void HideBanner();
    // Leaves a banner that has to stay, and tells so.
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
    BannerCall _lastCall = BannerCall::None;
    double _lastCallAt = 0;
    double _checkAt = 0;
};
