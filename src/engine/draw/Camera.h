#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

// Looks straight at the world. Screen positions are in pixels, viewport positions from 0 to 1; both count
// from the lower left corner.
//
// The world is shown on whole pixels: a unit covers an even number of them, so up to two per cent more may be
// visible than was asked for, and art keeps the sharpness it was drawn with.
class Camera final : public Component {
public:
    struct Settings {
        float orthographicSize = 5;  // half of the visible height, in world units
        Color background = {0, 0, 0, 1};
    };
    explicit Camera(Settings settings);

    // The camera that shows the world: the latest one that is active. Null when there is none.
    static Camera* Main();

    float OrthographicSize() const { return _orthographicSize; }
    void SetOrthographicSize(float size);
    Color Background() const { return _background; }

    glm::vec2 ScreenSize() const;
    float Aspect() const;
    float PixelsPerUnit() const;

    glm::vec3 ScreenToWorld(glm::vec2 pixels) const;  // at depth 0
    glm::vec2 WorldToScreen(glm::vec3 world) const;
    glm::vec3 ViewportToWorld(glm::vec2 viewport) const;
    glm::vec2 WorldToViewport(glm::vec3 world) const;

    void OnEnable() override;
    void OnDisable() override;

private:
    // The world position at the middle of the screen, on a whole pixel.
    glm::vec2 Centre() const;

    float _orthographicSize;
    Color _background;
};
