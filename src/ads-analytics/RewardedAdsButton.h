#pragma once

#include "engine/scene/Component.h"

#include <string>

class AdsManager;

// Stands beside a Button that offers something for watching an ad: the button is off while its placement has
// none. What a click does is up to the button's screen, by AdsManager::ShowRewardedAd.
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
