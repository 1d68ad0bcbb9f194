#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

// An orthographic view of the world along z. Screen positions are in pixels, viewport positions from 0 to 1;
// both count from the lower left corner.
//
// Pixels per unit are rounded down to an even number (from 16 on), which keeps art sharp and shows slightly
// more of the world than requested.
class Camera final : public Component {
public:
    struct Settings {
        float orthographicSize = 5;  // half of the visible height, in world units
        Color background = {0, 0, 0, 1};
    };
    explicit Camera(Settings settings);

    // The active camera that was enabled last, or null.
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
    // The world position of the screen's centre, aligned to whole pixels.
    glm::vec2 Centre() const;

    float _orthographicSize;
    Color _background;
};
