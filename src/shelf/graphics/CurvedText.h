#pragma once

#include "engine/core/AnimationCurve.h"
#include "engine/scene/Component.h"

// Places the letters of its object's text along a curve.
class CurvedText final : public Component {
public:
    struct Settings {
        // Lift of the letters over the length of the line, in canvas units.
        AnimationCurve curve{{{.time = 0, .value = 0}, {.time = 0.5f, .value = 25}, {.time = 1, .value = 0}}};
        float scale = 1;  // multiplies the lift
    };
    explicit CurvedText(Settings settings) : _settings(std::move(settings)) {}

    void OnLateUpdate() override;

private:
    Settings _settings;
};

// Places the letters of its object's text along the top of a circle.
class CircularText final : public Component {
public:
    struct Settings {
        float radius = 950;
    };
    explicit CircularText(Settings settings) : _radius(settings.radius) {}

    float Radius() const { return _radius; }
    void SetRadius(float radius) { _radius = radius; }

    void OnLateUpdate() override;

private:
    float _radius;
};
