/*
 * Computes slots on concentric arcs and shifts each child's room to its slot, so a child at {0, 0}
 * rests there.
 */
#include "rewards/chests/FanLayout.h"

#include "engine/scene/SceneObject.h"

#include <glm/trigonometric.hpp>

#include <algorithm>

// Angles count from straight up, so sine gives x. With the defaults, five children stand at -21, 0
// and 21 degrees on the first arc and at -21 and 21 on the second; a lone one stands in the
// middle.
glm::vec2 FanLayout::SlotOf(int index, int count) const {
    const int perRing = std::max(_fan.itemsPerRing, 1), ring = index / perRing;
    const int inRing = std::min(perRing, count - ring * perRing);
    const float span = glm::radians(_fan.arcSpanDegrees);
    const float angle = inRing < 2 ? 0 : span * float(index % perRing) / float(inRing - 1) - span / 2;
    const float radius = _fan.startRadius + _fan.radiusStep * float(ring);
    return _fan.focalOffset + radius * glm::vec2(glm::sin(angle), glm::cos(angle));
}

UIRect::Room FanLayout::RoomFor(int child) const {
    Room room = GetRoom();
    room.begin += SlotOf(child, Object().ChildCount());
    return room;
}
