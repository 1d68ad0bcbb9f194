#pragma once

#include "engine/scene/Component.h"

#include <string>

class AdsManager;

// Disables the Button of its object while there is no rewarded ad for its placement. The button's screen
// handles clicks itself, with AdsManager::ShowRewardedAd. While this component is disabled, it leaves the
// button alone.
class RewardedAdsButton final : public Component {
public:
    struct Settings {
        std::string placement;
    };
    explicit RewardedAdsButton(Settings settings) : _placement(std::move(settings.placement)) {}

    const std::string& Placement() const { return _placement; }
    void SetPlacement(std::string placement);

    void Inject(Resolver& services) override;
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh();

    std::string _placement;
    AdsManager* _ads = nullptr;
};
