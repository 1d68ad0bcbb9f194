#pragma once

#include "engine/core/AnimationCurve.h"
#include "engine/draw/Gradient.h"
#include "engine/draw/Renderer.h"

#include <vector>

#include <glm/vec2.hpp>

// A fading trail behind a moving object.
class TrailRenderer final : public Renderer {
public:
    struct Settings {
        float seconds = 0.3f;  // lifetime of a point
        float width = 0.2f;
        AnimationCurve widthAlong{{{0, 1}, {1, 0}}};  // a factor from the object (0) to the tail (1)
        Gradient colorAlong = Gradient::FadeOut(0);
        Color tint = White;
        Blend blend = Blend::Normal;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit TrailRenderer(Settings settings);

    // Call this after teleporting the object, or the trail spans the jump.
    void Clear() { _points.clear(); }

    void OnEnable() override;
    void OnLateUpdate() override;
    void Draw(DrawList& list) const override;

private:
    struct Point {
        glm::vec2 position;
        double time;
    };

    float Width() const;

    Settings _settings;
    std::vector<Point> _points;  // oldest first
};
