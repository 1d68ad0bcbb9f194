#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Bar;

// Hides a scene that takes its time to load. Whoever loads says how far he is, and the bar follows smoothly.
class SplashScreenOverlay final : public Component {
public:
    static constexpr float SmoothSpeed = 3;  // bars a second

    struct Settings {
        Ref<Bar> bar;
    };
    explicit SplashScreenOverlay(Settings settings) : _settings(std::move(settings)) {}

    void Show();
    void UpdateProgress(float part) { _targetProgress = part; }
    // At once, and for good.
    void Hide();

    void OnUpdate() override;

private:
    Settings _settings;
    float _targetProgress = 0;
};

// Above every screen, and not seen before it is shown.
SplashScreenOverlay& AddSplashScreenOverlay(SceneObject& scene);
