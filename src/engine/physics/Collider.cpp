/*
 * Registers colliders with the physics while they are enabled and works out their shapes in world
 * space. Bounds are computed on demand and kept until the object's pose version changes; the
 * nearest points derive from them, so queries follow a moved object without an update step.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <cmath>
#include <utility>

void Collider::OnEnable() {
    Physics::Get().Enter(*this);
}

void Collider::OnDisable() {
    Physics::Get().Leave(*this);
}

const Box& Collider::Bounds() const {
    const SceneObject& object = Object();
    // The version alone isn't enough, as the object's could equal the initial 0 before anything
    // was computed.
    if (_isKnown && _poseVersion == object.PoseVersion()) return _bounds;
    const WorldPose& pose = object.GetWorldPose();
    _bounds.centre = object.ToWorld(_shape.centre);
    // Small rotations, such as a shake, are ignored: bounds stay axis-aligned.
    _bounds.half = _shape.half * glm::vec2(glm::length(pose.axes[0]), glm::length(pose.axes[1]));
    // After a quarter turn the object's x axis points along the world's y axis, so half sizes of
    // (2, 1) become (1, 2).
    if (std::abs(pose.axes[0].x) < std::abs(pose.axes[0].y)) std::swap(_bounds.half.x, _bounds.half.y);
    _poseVersion = object.PoseVersion();
    _isKnown = true;
    return _bounds;
}

glm::vec2 BoxCollider::NearestPoint(glm::vec2 point) const {
    const Box& box = Bounds();
    return glm::clamp(point, box.centre - box.half, box.centre + box.half);
}

glm::vec2 CircleCollider::NearestPoint(glm::vec2 point) const {
    const Box& box = Bounds();
    const glm::vec2 apart = point - box.centre;
    const float distance = glm::length(apart);
    // Points inside return first, which also avoids dividing by zero at the centre.
    return distance <= box.half.x ? point : box.centre + apart * (box.half.x / distance);
}
