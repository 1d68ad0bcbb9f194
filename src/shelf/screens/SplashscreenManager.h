#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "shelf/screens/DeviceFormFactor.h"

#include <array>
#include <functional>

class Image;
class SceneObject;

// A start screen with a logo, a picture for each form factor, and a bar that follows the reported progress
// smoothly.
class SplashscreenManager final : public Component {
public:
    static constexpr float ProgressSmoothSpeed = 2;  // bar lengths per second

    struct Settings {
        Ref<SceneObject> logo;
        std::array<Ref<SceneObject>, 3> boards;  // by DeviceFormFactor; any may be missing
        Ref<SceneObject> progressBar;
        Ref<Image> progress;
    };
    explicit SplashscreenManager(Settings settings) : _settings(std::move(settings)) {}

    void ShowLogo(const std::function<void()>& onShown = nullptr);
    void HideLogo();
    // Empty, until progress is reported.
    void ShowProgressBar();
    void HideProgressBar();
    void UpdateProgressBar(float part);

    void OnUpdate() override;

private:
    Settings _settings;
    float _targetProgress = 0;
};
