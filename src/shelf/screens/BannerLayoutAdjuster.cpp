/*
 * Sets the height of a container to its plain height, plus a banner and padding if an AdsManager
 * is found, and then has the camera recalculate. Inject() decides about the ads, and Apply() does
 * the work whenever the component is enabled or the screen changes while it is active.
 */
#include "shelf/screens/BannerLayoutAdjuster.h"

#include "ads-analytics/AdsManager.h"
#include "core-play/level/GameCamera.h"
#include "engine/container/Resolver.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "shelf/screens/DeviceFormFactor.h"

constexpr float StandardDotsPerInch = 160;

void BannerLayoutAdjuster::Inject(Resolver& from) {
    _hasAds = from.Find<AdsManager>() != nullptr;
}

void BannerLayoutAdjuster::OnCreate() {
    Listen(Device::Get().OnScreenChanged, [this] {
        // Changes are skipped while inactive, because OnEnable() applies the current screen
        // anyway.
        if (IsActive()) Apply();
    });
}

void BannerLayoutAdjuster::OnEnable() {
    Log::Message("[BannerLayoutAdjuster] Subscribed.");
    Apply();
}

void BannerLayoutAdjuster::OnDisable() {
    Log::Message("[BannerLayoutAdjuster] Unsubscribed.");
}

void BannerLayoutAdjuster::Apply() {
    if (!_settings.container) return Log::Warning("[BannerLayoutAdjuster] The container is not assigned!");
    UIRect& container = *_settings.container;
    const glm::vec2 before = container.GetSettings().size;
    // Computed from the settings and not from the present height, so repeated calls don't add up.
    const float height = _settings.containerHeight + (_hasAds ? BannerHeight() + _settings.bannerPadding : 0);
    Log::Message("[BannerLayoutAdjuster] reserveSpace={}, container '{}' height: {} → {}", _hasAds,
                 container.Object().Name(), before.y, height);
    // Must come before Recalculate(), so that the camera finds the new height.
    container.SetSize({before.x, height});
    if (!_settings.gameCamera) return Log::Warning("[BannerLayoutAdjuster] The game camera is not assigned!");
    _settings.gameCamera->Recalculate();
}

float BannerLayoutAdjuster::BannerHeight() const {
    const float height = HasTabletSize() ? _settings.tabletBannerHeight : _settings.phoneBannerHeight;
    // A phone banner of 50 at 320 dots per inch takes 50 * 320 / 160 + 6 = 106 pixels, which is 53
    // units at a canvas scale of 2.
    const float pixels = height * Device::Get().DotsPerInch() / StandardDotsPerInch + _settings.safetyPixels;
    const float units = pixels / Canvas::Scale();
    Log::Message(
        "[BannerLayoutAdjuster] banner={}px (source=fallback {}dp, +safety={}) → {} canvas units (scale={})",
        pixels, height, _settings.safetyPixels, units, Canvas::Scale());
    return units;
}
