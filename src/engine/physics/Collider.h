#pragma once

#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

// An axis-aligned box.
struct Box {
    glm::vec2 centre{0.0f};
    glm::vec2 half{0.0f};
};

// The solid shape of a scene object. Its layer decides what it stops and which queries find it; changes of
// its pose take effect immediately.
class Collider : public Component {
public:
    // In world space. For BodyMotion a circle counts as its bounding square.
    const Box& Bounds() const;

    // The point of the shape that is closest to another. Points inside are returned unchanged.
    virtual glm::vec2 NearestPoint(glm::vec2 point) const = 0;
    bool Contains(glm::vec2 point) const { return NearestPoint(point) == point; }

    void OnEnable() final;
    void OnDisable() final;

protected:
    Collider(glm::vec2 centre, glm::vec2 half) : _shape{centre, half} {}

private:
    Box _shape;
    mutable Box _bounds;
    mutable unsigned _poseVersion = 0;
    mutable bool _isKnown = false;
};

class BoxCollider final : public Collider {
public:
    struct Settings {
        glm::vec2 size{1.0f};
        glm::vec2 centre{0.0f};
    };
    explicit BoxCollider(Settings settings) : Collider(settings.centre, settings.size * 0.5f) {}

    glm::vec2 NearestPoint(glm::vec2 point) const override;
};

class CircleCollider final : public Collider {
public:
    struct Settings {
        float radius = 0.5f;
        glm::vec2 centre{0.0f};
    };
    explicit CircleCollider(Settings settings) : Collider(settings.centre, glm::vec2(settings.radius)) {}

    glm::vec2 NearestPoint(glm::vec2 point) const override;
};
