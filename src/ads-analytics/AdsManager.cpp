#include "ads-analytics/AdsManager.h"

Task<> AdsManager::ShowInterstitial(std::string) {
    co_return;
}

Task<bool> AdsManager::ShowRewardedAd(std::string) {
    co_return false;
}

bool AdsManager::CanShowRewardedAd(const std::string&) const {
    return false;
}

void AdsManager::ShowBanner() {}
void AdsManager::HideBanner() {}
bool AdsManager::TryHideBanner() {
    return false;
}
void AdsManager::ShowMrecView(const std::string&) {}
void AdsManager::HideMrecView() {}
