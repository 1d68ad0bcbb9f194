/*
 * Keeps the button's interactable state in step with CanShowRewardedAd, on availability events, on
 * enabling and on a new placement.
 */
#include "ads-analytics/RewardedAdsButton.h"

#include "ads-analytics/AdsManager.h"
#include "engine/container/Resolver.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

void RewardedAdsButton::Inject(Resolver& services) {
    services.Fill(_ads);
}

void RewardedAdsButton::OnCreate() {
    Listen(_ads->OnRewardedAdAvailableChanged, &RewardedAdsButton::Refresh);
}

void RewardedAdsButton::SetPlacement(std::string placement) {
    _placement = std::move(placement);
    // Before Inject there is no manager to ask, so the placement is only stored.
    if (_ads) Refresh();
}

void RewardedAdsButton::Refresh() {
    if (!IsEnabled()) return;
    Object().Find<Button>()->SetInteractable(_ads->CanShowRewardedAd(_placement));
}
