#include "screens/hud/StarsProgressBar.h"

#include "engine/core/Clock.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"
#include "screens/hud/Sparks.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float LossSeconds = 0.35f;
// Bar values at which the stars break.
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
    Stop();
    _settings.trail->Clear();
    _remainingStars = _lastEarnedStars = 3;
    Show(1);
    for (const Star& star : _settings.stars) {
        Tween::KillAll(star.icon->Object());
        star.icon->Object().SetScale(1);
        star.icon->SetOpacity(1);
    }
}

void StarsProgressBar::Begin() {
    if (_duration <= 0 || _isRunning) return;
    _isRunning = true;
    _settings.trail->Play();
}

void StarsProgressBar::Stop() {
    _isRunning = false;
    _settings.trail->Stop();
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
    Show(value);
    while (_remainingStars > 0 && value <= Thresholds[3 - _remainingStars]) {
        Break(_settings.stars[std::size_t(3 - _remainingStars)]);
        --_remainingStars;
    }
    if (value <= 0) Stop();
}

void StarsProgressBar::Show(float value) {
    _settings.bar->SetShown(value);
    _settings.cursor->SetAnchors({value, 0.5f}, {value, 0.5f});
}

void StarsProgressBar::Break(const Star& star) {
    star.splinters->Play();
    ScaleTo(star.icon->Object(), glm::vec2(0), LossSeconds).SetEase(Ease::InBack).Unscaled();
    FadeTo(*star.icon, 0, LossSeconds).SetEase(Ease::InQuad).Unscaled();
}

void AddStarsProgressBar(SceneObject& header) {
    SceneObject& place = header.AddChild("Stars");
    place.Add<UIRect>(Kit::Down(198, {420, 60}));
    const auto bar = Kit::AddBar(place, Kit::Middle({420, 40}));
    const auto cursor = Kit::AddIcon(bar->Object(), "particles/spark", {.size{64, 64}});
    StarsProgressBar::Settings parts{.bar = bar,
                                     .cursor = *cursor->Object().Find<UIRect>(),
                                     .trail = AddSparks(cursor->Object(), {.sprites{"particles/spark"},
                                                                           .looping = true,
                                                                           .rate = 12,
                                                                           .direction{-60, 60},
                                                                           .lifetime{0.3f, 0.6f},
                                                                           .speed{0.3f, 0.9f},
                                                                           .size{0.1f, 0.22f}})};
    for (int i = 0; i < 3; ++i) {
        SceneObject& star = place.AddChild("Star");
        star.Add<UIRect>(Kit::Middle({56, 56}, {70 - 140 * float(i), 0}));
        parts.stars[std::size_t(i)] = {
            .icon = Kit::AddIcon(star, "hud/star", UIRect::Settings::Filling()),
            .splinters = AddSparks(star, {.sprites{"particles/facet_1", "particles/facet_2"},
                                          .duration = 0.1f,
                                          .bursts{{.count = 8}},
                                          .lifetime{0.4f, 0.7f},
                                          .speed{1, 3},
                                          .size{0.1f, 0.25f},
                                          .spin{-200, 200}})};
    }
    place.Add<StarsProgressBar>(std::move(parts));
}
