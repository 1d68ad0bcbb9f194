/*
 * Builds a loading overlay and moves its bar towards the last reported progress. It is created
 * inactive; Show() empties the bar and activates it, and Hide() destroys it, so the reference must
 * not be used after that.
 */
#include "shelf/screens/SplashScreenOverlay.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

void SplashScreenOverlay::Show() {
    _targetProgress = 0;
    _settings.bar->SetShown(0);
    Object().SetActive(true);
}

void SplashScreenOverlay::Hide() {
    Object().Destroy();
}

void SplashScreenOverlay::OnUpdate() {
    const float step = SmoothSpeed * float(Clock::Get().DeltaTime()), shown = _settings.bar->Shown(),
                target = std::clamp(_targetProgress, 0.0f, 1.0f);
    // Limits the move to one step either way without overshooting: from 0.2 with a step of 0.05, a
    // target of 0.9 gives 0.25.
    if (shown != target) _settings.bar->SetShown(std::clamp(target, shown - step, shown + step));
}

SplashScreenOverlay& AddSplashScreenOverlay(SceneObject& scene) {
    constexpr int AboveEveryScreen = 1000;
    SceneObject& overlay = scene.AddChild("SplashScreenOverlay");
    overlay.SetActive(false);
    overlay.Add<Canvas>({.order = AboveEveryScreen});
    Kit::AddBackground(overlay, "app/splash");
    return overlay.Add<SplashScreenOverlay>({.bar = Kit::AddBar(overlay, Kit::Middle({600, 48}, {0, -270}))});
}
