#pragma once

#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <array>

class Bar;
class Image;
class ParticleSystem;
class UIRect;

// A star of the bar, which can break.
class StarView {
public:
    struct Settings {
        Ref<Image> icon;
        Ref<ParticleSystem> splinters;
    };
    StarView() = default;
    explicit StarView(Settings settings) : _settings(std::move(settings)) {}

    bool IsActive() const { return _isActive; }
    void ResetActive();
    void HideAnimated();
    void HideInstant();

private:
    Settings _settings;
    bool _isActive = true;
};

// Three stars that break one after another as a level's time runs out. Inactive after creation, as the game
// doesn't rate levels by time yet.
class StarsProgressBar final : public Component {
public:
    struct Settings {
        Ref<Bar> bar;
        Ref<UIRect> cursor;  // lies on the bar and follows its end
        Ref<ParticleSystem> trail;
        std::array<StarView, 3> stars;  // from left to right, in the order in which they break
        bool beginOnLevelLoaded = false;
        bool useUnscaledTime = false;
    };
    explicit StarsProgressBar(Settings settings) : _settings(std::move(settings)) {}

    // Three stars within the duration, two within 1.5 times, one within twice the duration.
    static int CalculateEarnedStars(float elapsedSeconds, float durationSeconds);
    // Remaining part of the bar, 0 to 1.
    static float ComputeSliderValue(float elapsedSeconds, float durationSeconds);

    // Starts only if the settings say so.
    void ResetForLevel(float durationSeconds);
    void Begin();
    void Stop();
    void FreezeAndComputeFinalStars();

    int CurrentStars() const { return _remainingStars; }
    int LastEarnedStars() const { return _lastEarnedStars; }

    void OnCreate() override;
    void OnUpdate() override;

private:
    void Show(float value);

    Settings _settings;
    float _duration = 0, _elapsed = 0;
    bool _isRunning = false;
    int _remainingStars = 3, _lastEarnedStars = 3;
};

void AddStarsProgressBar(SceneObject& header);
