#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "ui-framework/animation/AnimatedPart.h"
#include "ui-framework/animation/Curves.h"

#include <vector>

// Animates rotation, scale, opacity and position of screen parts along curves, endlessly or once. Stopping or
// disabling it restores their initial state.
class UIAnimLoop final : public Component {
public:
    struct Rotation {
        bool isOn = false;
        float seconds = 2, angle = 15;
        AnimationCurve curve = OutAndBack();
        float delay = 0;  // this and the other delays are ignored when looping
    };
    struct ScalePulse {
        bool isOn = false;
        float seconds = 1.5f, min = 1, max = 1.08f;
        AnimationCurve curve = OutAndBack();
        float delay = 0;
    };
    struct AlphaPulse {
        bool isOn = false;
        float seconds = 1.5f, min = 0.8f, max = 1;
        AnimationCurve curve = OutAndBack();
        float delay = 0;
    };
    struct AxisX {
        bool isOn = false;
        float offset = 20;
        AnimationCurve curve = OutAndBack();
    };
    struct AxisY {
        bool isOn = false;
        float offset = 15;
        // A hop that settles.
        AnimationCurve curve{{{0, 0}, {0.4f, 1}, {0.75f, -0.12f}, {0.9f, 0.03f}, {1, 0}}};
    };
    struct Position {
        float seconds = 1.5f;
        AxisX x;
        AxisY y;
        float delay = 0;
    };
    struct Settings {
        std::vector<Ref<SceneObject>> targets;  // if empty, its own object
        bool autoPlay = true;
        bool loops = true;
        float initialDelay = 0;
        bool useUnscaledTime = false;
        Rotation rotation;
        ScalePulse scalePulse;
        AlphaPulse alphaPulse;
        Position position;
    };
    explicit UIAnimLoop(Settings settings) : _settings(std::move(settings)) {}

    Event<> OnPlay, OnStop;
    Event<> OnAnimationFinished;  // all animations have ended; not raised when looping

    void Play();
    void Stop();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { Stop(); }

private:
    void Start(float seconds, float delay, std::function<void(float)> set);

    Settings _settings;
    std::vector<AnimatedPart> _parts;
    int _pending = 0;
};
