#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Layer.h"

#include <cmath>
#include <vector>

// The colliders of all active objects, and queries for them. There is no simulation; BodyMotion moves bodies.
class Physics {
public:
    static Physics& Get();

    // Whether colliders on one layer stop bodies on another. All layers stop each other unless LetPass() was
    // called, except Layer::Default, which is never in the way.
    bool Stops(Layer moving, Layer other) const {
        return moving != Layer::Default && other != Layer::Default && !_passing[unsigned(moving)].Has(other);
    }
    void LetPass(Layer one, Layer other);

    // Sorted by depth, nearest to the viewer first.
    std::vector<Collider*> FindAt(glm::vec2 point, LayerMask layers = LayerMask::All()) const;
    std::vector<Collider*> FindInCircle(glm::vec2 centre, float radius,
                                        LayerMask layers = LayerMask::All()) const;

    // Calls visit(Collider&) for each collider whose bounds overlap the box. Allocates nothing.
    template <class Visitor>
    void VisitInBox(const Box& box, Visitor&& visit) const;

private:
    friend class Collider;
    void Enter(Collider& collider) { _colliders.push_back(&collider); }
    void Leave(Collider& collider);
    template <class Test>
    std::vector<Collider*> Find(LayerMask layers, Test&& test) const;

    std::vector<Collider*> _colliders;
    std::vector<LayerMask> _passing =
        std::vector<LayerMask>(32, Layer::Default);  // by layer: the layers that it may pass
};

inline bool Overlap(const Box& a, const Box& b) {
    return std::abs(a.centre.x - b.centre.x) < a.half.x + b.half.x &&
           std::abs(a.centre.y - b.centre.y) < a.half.y + b.half.y;
}

template <class Visitor>
void Physics::VisitInBox(const Box& box, Visitor&& visit) const {
    for (Collider* collider : _colliders)
        if (Overlap(collider->Bounds(), box)) visit(*collider);
}
