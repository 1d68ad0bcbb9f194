#pragma once

#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <array>

class Bar;
class Image;
class ParticleSystem;
class UIRect;

// Three stars that break one after another as a level's time runs out. Inactive after creation, as the game
// doesn't rate levels by time yet.
class StarsProgressBar final : public Component {
public:
    struct Star {
        Ref<Image> icon;
        Ref<ParticleSystem> splinters;
    };
    struct Settings {
        Ref<Bar> bar;
        Ref<UIRect> cursor;  // lies on the bar and follows its end
        Ref<ParticleSystem> trail;
        std::array<Star, 3> stars;
        bool useUnscaledTime = false;
    };
    explicit StarsProgressBar(Settings settings) : _settings(std::move(settings)) {}

    // Three stars within the duration, two within 1.5 times, one within twice the duration.
    static int CalculateEarnedStars(float elapsedSeconds, float durationSeconds);
    // Remaining part of the bar, 0 to 1.
    static float ComputeSliderValue(float elapsedSeconds, float durationSeconds);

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
    static void Break(const Star& star);

    Settings _settings;
    float _duration = 0, _elapsed = 0;
    bool _isRunning = false;
    int _remainingStars = 3, _lastEarnedStars = 3;
};

void AddStarsProgressBar(SceneObject& header);
