#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Bar;

// Covers a scene while it loads. The bar follows the reported progress smoothly.
class SplashScreenOverlay final : public Component {
public:
    static constexpr float SmoothSpeed = 3;  // bar lengths per second

    struct Settings {
        Ref<Bar> bar;
    };
    explicit SplashScreenOverlay(Settings settings) : _settings(std::move(settings)) {}

    void Show();
    void UpdateProgress(float part) { _targetProgress = part; }
    // Destroys the overlay immediately.
    void Hide();

    void OnUpdate() override;

private:
    Settings _settings;
    float _targetProgress = 0;
};

// Drawn above every screen. Hidden until Show() is called.
SplashScreenOverlay& AddSplashScreenOverlay(SceneObject& scene);
