#pragma once

#include "engine/core/Event.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

#include <string>

// What the game calls to show advertisements. Without an ad to show, play simply goes on.
class AdsManager final : public Kept {
public:
    // Over when the ad is closed, or when there was none.
    Task<> ShowInterstitial(std::string placement);
    // Whether the ad was watched to its end, so that its reward is due.
    Task<bool> ShowRewardedAd(std::string placement);
    // Ask before offering an ad; asking also sees to it that one is loaded.
    bool CanShowRewardedAd(const std::string& placement) const;
    bool IsRewardedAdAvailable() const { return CanShowRewardedAd("rewarded"); }
    // When the answer may have changed.
    Event<> OnRewardedAdAvailableChanged;

    void ShowBanner();
    void HideBanner();
    // Leaves a banner that has to stay, and tells so.
    bool TryHideBanner();
    void ShowMrecView(const std::string& placement);
    void HideMrecView();
};
