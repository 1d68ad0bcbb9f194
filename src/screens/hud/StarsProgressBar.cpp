/*
 * Turns a level's elapsed time into a shrinking bar with three stars that break at fixed bar
 * values. ResetForLevel takes the duration and restores bar and stars, Begin starts the count,
 * OnUpdate adds the frame time and breaks the stars, and Stop ends the count and the trail.
 * AddStarsProgressBar builds the objects and hands them over to the component.
 */
#include "screens/hud/StarsProgressBar.h"

#include "engine/core/Clock.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"
#include "screens/hud/Sparks.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float LossSeconds = 0.35f, Width = 640;
// Bar values at which the stars break.
constexpr float Thresholds[] = {2 / 3.0f, 1 / 3.0f, 0};

// A break still in progress is killed first, or its tweens would go on shrinking and fading the
// restored star.
void StarView::ResetActive() {
    Tween::KillAll(*_settings.icon);
    _isActive = true;
    _settings.icon->SetOpacity(1);
    _settings.icon->Object().SetScale(1);
}

void StarView::HideAnimated() {
    // The exchange lets only the first call after a reset through, so the splinters burst once.
    if (!std::exchange(_isActive, false)) return;
    _settings.splinters->Play();
    Sequence::Create()
        .Append(ScaleTo(_settings.icon->Object(), glm::vec2(0), LossSeconds).SetEase(Ease::InBack))
        .Join(FadeTo(*_settings.icon, 0, LossSeconds).SetEase(Ease::InQuad))
        .Unscaled()
        .LinkTo(*_settings.icon);
}

void StarView::HideInstant() {
    Tween::KillAll(*_settings.icon);
    _isActive = false;
    _settings.icon->SetOpacity(0);
}

// With a duration of 60, 60 seconds give three stars, 90 give two, 120 give one and 121 none.
// Without a positive duration the level counts as untimed and gives three.
int StarsProgressBar::CalculateEarnedStars(float elapsedSeconds, float durationSeconds) {
    if (durationSeconds <= 0 || elapsedSeconds <= durationSeconds) return 3;
    if (elapsedSeconds <= 1.5f * durationSeconds) return 2;
    return elapsedSeconds <= 2 * durationSeconds ? 1 : 0;
}

// The first duration uses up a third of the bar and the second the other two thirds, twice as
// fast. With a duration of 60 the value is 2/3 at 60 seconds, 1/3 at 90 and 0 from 120 on, which
// are the entries of Thresholds.
float StarsProgressBar::ComputeSliderValue(float elapsedSeconds, float durationSeconds) {
    if (durationSeconds <= 0) return 1;
    const float ratio = elapsedSeconds / durationSeconds;
    return ratio <= 1 ? 1 - ratio / 3 : std::max(2 / 3.0f - (ratio - 1) * 2 / 3, 0.0f);
}

void StarsProgressBar::OnCreate() {
    Object().SetActive(false);
}

void StarsProgressBar::ResetForLevel(float durationSeconds) {
    // Negative durations become 0, with which Begin does nothing and the bar stays full.
    _duration = std::max(durationSeconds, 0.0f);
    _elapsed = 0;
    Stop();
    _settings.trail->Clear();
    _remainingStars = _lastEarnedStars = 3;
    Show(1);
    for (StarView& star : _settings.stars) star.ResetActive();
    if (_settings.beginOnLevelLoaded) Begin();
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
    // A loop, since one long frame can pass several thresholds: a fall from 0.7 to 0.3 breaks two
    // stars. With three stars left the index is 0, so star and threshold advance together.
    while (_remainingStars > 0 && value <= Thresholds[3 - _remainingStars]) {
        _settings.stars[std::size_t(3 - _remainingStars)].HideAnimated();
        --_remainingStars;
    }
    if (value <= 0) Stop();
}

void StarsProgressBar::Show(float value) {
    _settings.bar->SetShown(value);
    // Equal minimum and maximum anchors pin the cursor to one point of the bar: 0.25 is a quarter
    // of its width.
    _settings.cursor->SetAnchors({value, 0.5f}, {value, 0.5f});
}

void AddStarsProgressBar(SceneObject& header) {
    SceneObject& place = header.AddChild("Stars");
    place.Add<UIRect>(Kit::Down(198, {Width, 92}));
    const auto bar = Kit::AddBar(place, Kit::Middle({Width, 44}));
    bar->Object().SetScale({-1, 1});  // empties towards the right
    SceneObject& cursor = bar->Object().AddChild("Cursor");
    StarsProgressBar::Settings parts{.bar = bar,
                                     .cursor = cursor.Add<UIRect>({.size{66, 66}}),
                                     .trail = AddSparks(cursor, {.sprites{"particles/spark"},
                                                                 .looping = true,
                                                                 .rate = 12,
                                                                 .direction{-60, 60},
                                                                 .lifetime{0.3f, 0.6f},
                                                                 .speed{0.3f, 0.9f},
                                                                 .size{0.1f, 0.22f}})};
    for (int i = 0; i < 3; ++i) {
        SceneObject& star = place.AddChild("Star");
        // Stars sit at x = -107, 107 and 320. On the mirrored bar these are the places of the
        // values 2/3, 1/3 and 0, so the cursor reaches each star as it breaks.
        star.Add<UIRect>(Kit::Middle({92, 92}, {Width * (float(i + 1) / 3 - 0.5f), 0}));
        // The empty star lies under the full one and stays visible after the break.
        Kit::AddIcon(star, "ui/star_empty", UIRect::Settings::Filling());
        parts.stars[std::size_t(i)] =
            StarView({.icon = Kit::AddIcon(star, "hud/star", UIRect::Settings::Filling()),
                      .splinters = AddSparks(star, {.sprites{"particles/facet_1", "particles/facet_2"},
                                                    .duration = 0.1f,
                                                    .bursts{{.count = 8}},
                                                    .lifetime{0.4f, 0.7f},
                                                    .speed{1, 3},
                                                    .size{0.1f, 0.25f},
                                                    .spin{-200, 200}})});
    }
    Kit::AddGlassDisc(cursor, Kit::Pearl);
    place.Add<StarsProgressBar>(std::move(parts));
}
