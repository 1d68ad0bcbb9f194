#pragma once

#include "engine/core/AnimationCurve.h"
#include "engine/draw/Gradient.h"
#include "engine/draw/Renderer.h"

#include <vector>

#include <glm/vec2.hpp>

// A line through points, with soft edges and round ends.
class LineRenderer final : public Renderer {
public:
    struct Settings {
        std::vector<glm::vec2> points;  // in the object's own space
        float width = 0.1f;
        AnimationCurve widthAlong;  // a factor from start (0) to end (1); empty: constant
        Gradient colorAlong;
        Color tint = White;
        Blend blend = Blend::Normal;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit LineRenderer(Settings settings);

    void SetWidth(float width);

    void Draw(DrawList& list) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    Settings _settings;
};
