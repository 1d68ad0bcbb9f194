/*
 * Keeps a plain list of the enabled colliders and answers queries by testing them one after
 * another. Colliders enter and leave by themselves; the list only borrows them. Both searches
 * share a helper that filters by layer, then by shape, and sorts the result.
 */
#include "engine/physics/Physics.h"

#include "engine/core/ProcessWide.h"
#include "engine/scene/SceneObject.h"

#include <glm/geometric.hpp>

#include <algorithm>

Physics& Physics::Get() {
    static ProcessWide<Physics> physics;
    return *physics;
}

// Entered in both directions, so it doesn't matter which of the two layers moves.
void Physics::LetPass(Layer one, Layer other) {
    _passing[unsigned(one)] = _passing[unsigned(one)] | other;
    _passing[unsigned(other)] = _passing[unsigned(other)] | one;
}

void Physics::Leave(Collider& collider) {
    std::erase(_colliders, &collider);
}

template <class Test>
std::vector<Collider*> Physics::Find(LayerMask layers, Test&& test) const {
    std::vector<Collider*> found;
    for (Collider* collider : _colliders)
        if (layers.Has(collider->Object().GetLayer()) && test(*collider)) found.push_back(collider);
    // Smaller z is nearer. Being stable, the sort leaves colliders of equal depth in the order in
    // which they were enabled.
    std::stable_sort(found.begin(), found.end(), [](const Collider* a, const Collider* b) {
        return a->Object().WorldPosition().z < b->Object().WorldPosition().z;
    });
    return found;
}

std::vector<Collider*> Physics::FindAt(glm::vec2 point, LayerMask layers) const {
    return Find(layers, [point](const Collider& collider) { return collider.Contains(point); });
}

std::vector<Collider*> Physics::FindInCircle(glm::vec2 centre, float radius, LayerMask layers) const {
    return Find(layers, [=](const Collider& collider) {
        // Touching counts: a box whose edge is 2 away is found with a radius of 2. A centre inside
        // the shape has distance 0.
        return glm::distance(collider.NearestPoint(centre), centre) <= radius;
    });
}
