/*
 * Converts between screen pixels, viewport fractions and world units for an orthographic camera,
 * and tracks which cameras are enabled. All conversions go through Centre() and PixelsPerUnit(),
 * so both directions share the same snapping to pixels. The most recently enabled camera is the
 * main one; when it is disabled, the one before it takes over.
 */
#include "engine/draw/Camera.h"

#include "engine/core/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <vector>

static std::vector<Camera*>& ActiveCameras() {
    static ProcessWide<std::vector<Camera*>> cameras;
    return *cameras;
}

Camera* Camera::Main() {
    return ActiveCameras().empty() ? nullptr : ActiveCameras().back();
}

Camera::Camera(Settings settings)
    : _orthographicSize(settings.orthographicSize), _background(settings.background) {}

void Camera::OnEnable() {
    ActiveCameras().push_back(this);
}

void Camera::OnDisable() {
    std::erase(ActiveCameras(), this);
}

void Camera::SetOrthographicSize(float size) {
    _orthographicSize = size;
}

glm::vec2 Camera::ScreenSize() const {
    return Device::Get().ScreenSize();
}

float Camera::Aspect() const {
    return ScreenSize().x / ScreenSize().y;
}

float Camera::PixelsPerUnit() const {
    const float exact = ScreenSize().y / (2 * std::max(_orthographicSize, 1e-3f));
    // From 16 up, the scale is rounded down to an even number: 110.2 becomes 110, so slightly more
    // of the world is visible. The small addition keeps 107.9999 from dropping to 106.
    return exact < 16 ? exact : 2 * std::floor(exact / 2 + 1e-3f);
}

// With an odd number of pixels, the screen's centre is the middle of a pixel instead of an edge.
glm::vec2 Camera::Centre() const {
    // For example, at 100 pixels per unit and a height of 1001, a position of 0.123 becomes
    // round(12.3 - 0.5) + 0.5 = 12.5 pixels, or 0.125.
    const float pixels = PixelsPerUnit();
    const glm::vec2 half = glm::fract(ScreenSize() / 2.0f);
    return (glm::round(glm::vec2(Object().WorldPosition()) * pixels - half) + half) / pixels;
}

glm::vec3 Camera::ScreenToWorld(glm::vec2 pixels) const {
    return glm::vec3(Centre() + (pixels - ScreenSize() / 2.0f) / PixelsPerUnit(), 0);
}

glm::vec2 Camera::WorldToScreen(glm::vec3 world) const {
    return (glm::vec2(world) - Centre()) * PixelsPerUnit() + ScreenSize() / 2.0f;
}

glm::vec3 Camera::ViewportToWorld(glm::vec2 viewport) const {
    return ScreenToWorld(viewport * ScreenSize());
}

glm::vec2 Camera::WorldToViewport(glm::vec3 world) const {
    return WorldToScreen(world) / ScreenSize();
}
