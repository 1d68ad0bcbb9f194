/*
 * Switches a logo and a progress bar independently of each other. UpdateProgressBar() only stores
 * a target, and OnUpdate() moves the bar towards it at a limited speed.
 */
#include "shelf/screens/SplashscreenManager.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

void SplashscreenManager::ShowLogo(const std::function<void()>& onShown) {
    // Leaves only the board of this form factor on: a Tablet takes boards[2]. Missing boards are
    // skipped.
    for (std::size_t i = 0; i < _settings.boards.size(); ++i)
        if (const auto& board = _settings.boards[i])
            board->SetActive(i == std::size_t(GetDeviceFormFactor()));
    _settings.logo->SetActive(true);
    if (onShown) onShown();
}

void SplashscreenManager::HideLogo() {
    _settings.logo->SetActive(false);
}

void SplashscreenManager::ShowProgressBar() {
    // The target is reset with the bar, or the bar would run towards the progress of an earlier
    // use.
    _targetProgress = 0;
    _settings.progress->SetShown(0);
    _settings.progressBar->SetActive(true);
}

void SplashscreenManager::HideProgressBar() {
    _settings.progressBar->SetActive(false);
}

void SplashscreenManager::UpdateProgressBar(float part) {
    _targetProgress = std::clamp(part, 0.0f, 1.0f);
}

void SplashscreenManager::OnUpdate() {
    const float step = ProgressSmoothSpeed * float(Clock::Get().DeltaTime());
    const float shown = _settings.progress->Shown();
    _settings.progress->SetShown(std::clamp(_targetProgress, shown - step, shown + step));
}
