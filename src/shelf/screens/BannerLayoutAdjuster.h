#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class AdsManager;
class GameCamera;
class UIRect;

// Reserves room for the banner below the board, as high as banners are on this device, and fits the board
// into the rest.
class BannerLayoutAdjuster final : public Component {
public:
    struct Settings {
        Ref<UIRect> container;  // at the lower edge of the screen
        Ref<GameCamera> gameCamera;
        // In canvas units.
        float containerHeight = 150;  // without a banner
        float bannerPadding = 20;
        // In pixels of a screen with 160 dots per inch.
        float phoneBannerHeight = 50, tabletBannerHeight = 90;
        float safetyPixels = 6;
    };
    explicit BannerLayoutAdjuster(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& from) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Apply();
    float BannerHeight() const;

    Settings _settings;
    bool _hasAds = false;
};
