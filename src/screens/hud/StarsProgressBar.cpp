#include "screens/hud/StarsProgressBar.h"

#include "engine/core/Clock.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float LossSeconds = 0.35f;
// The bar's value at which each star breaks; the last one goes with the end of the bar.
constexpr float Thresholds[] = {2 / 3.0f, 1 / 3.0f, 0};

int StarsProgressBar::CalculateEarnedStars(float elapsedSeconds, float durationSeconds) {
    if (durationSeconds <= 0 || elapsedSeconds <= durationSeconds) return 3;
    if (elapsedSeconds <= 1.5f * durationSeconds) return 2;
    return elapsedSeconds <= 2 * durationSeconds ? 1 : 0;
}

float StarsProgressBar::ComputeSliderValue(float elapsedSeconds, float durationSeconds) {
    if (durationSeconds <= 0) return 1;
    const float ratio = elapsedSeconds / durationSeconds;
    return ratio <= 1 ? 1 - ratio / 3 : std::max(2 / 3.0f - (ratio - 1) * 2 / 3, 0.0f);
}

void StarsProgressBar::OnCreate() {
    Object().SetActive(false);
}

void StarsProgressBar::ResetForLevel(float durationSeconds) {
    _duration = std::max(durationSeconds, 0.0f);
    _elapsed = 0;
    _isRunning = false;
    _remainingStars = _lastEarnedStars = 3;
    _settings.bar->SetShown(1);
    for (const auto& star : _settings.stars) {
        Tween::KillAll(star->Object());
        star->Object().SetScale(1);
        star->SetOpacity(1);
    }
}

void StarsProgressBar::FreezeAndComputeFinalStars() {
    Stop();
    _lastEarnedStars = CalculateEarnedStars(_elapsed, _duration);
}

void StarsProgressBar::OnUpdate() {
    if (!_isRunning) return;
    const Clock& clock = Clock::Get();
    _elapsed += float(_settings.useUnscaledTime ? clock.UnscaledDeltaTime() : clock.DeltaTime());
    const float value = ComputeSliderValue(_elapsed, _duration);
    _settings.bar->SetShown(value);
    while (_remainingStars > 0 && value <= Thresholds[3 - _remainingStars]) {
        BreakStar(3 - _remainingStars);
        --_remainingStars;
    }
    if (value <= 0) Stop();
}

void StarsProgressBar::BreakStar(int star) {
    Image& image = *_settings.stars[std::size_t(star)];
    ScaleTo(image.Object(), glm::vec2(0), LossSeconds).SetEase(Ease::InBack).Unscaled();
    FadeTo(image, 0, LossSeconds).SetEase(Ease::InQuad).Unscaled();
}

void AddStarsProgressBar(SceneObject& header) {
    SceneObject& place = header.AddChild("Stars");
    place.Add<UIRect>(Kit::Down(198, {420, 60}));
    StarsProgressBar::Settings parts{.bar = Kit::AddBar(place, Kit::Middle({420, 40}))};
    for (int i = 0; i < 3; ++i)
        parts.stars[std::size_t(i)] =
            Kit::AddIcon(place, "hud/star", Kit::Middle({56, 56}, {70 - 140 * float(i), 0}));
    place.Add<StarsProgressBar>(std::move(parts));
}
