/*
 * Adds up the wanted sizes of the children and divides the list's own area into a room for each.
 * `LayOut` fills `_rooms`, which `RoomFor` reads by child index, so it has to run again after a
 * child was added.
 */
#include "engine/ui/UIList.h"

#include "engine/scene/SceneObject.h"

glm::vec2 UIList::WantedSize() const {
    glm::vec2 size(0);
    float length = 0;
    for (int i = 0; i < Object().ChildCount(); ++i) {
        const SceneObject& child = Object().Child(i);
        const auto* rect = child.IsSwitchedOn() ? child.Find<UIRect>() : nullptr;
        if (!rect) continue;
        const glm::vec2 wanted = rect->WantedSize();
        length += wanted[Along()] + (length > 0 ? _gap : 0);
        size = glm::max(size, wanted);
    }
    size[Along()] = length + _margins.x + _margins.y;
    const int across = 1 - Along();
    if (_settings.size[across] > 0) size[across] = _settings.size[across];
    return size;
}

void UIList::LayOut(const Room& above) {
    // Must precede the base layout, which computes the rectangle from this size.
    _settings.size[Along()] = WantedSize()[Along()];
    UIRect::LayOut(above);

    const Room own = GetRoom();
    float place = _margins.x;
    // Skipped children get an entry too, so that indices match those of the object.
    _rooms.assign(std::size_t(Object().ChildCount()), own);
    for (int i = 0; i < Object().ChildCount(); ++i) {
        const SceneObject& child = Object().Child(i);
        const auto* rect = child.IsSwitchedOn() ? child.Find<UIRect>() : nullptr;
        if (!rect) continue;
        const float length = rect->WantedSize()[Along()];
        Room& room = _rooms[std::size_t(i)];
        room.size[Along()] = length;
        // y points up, so a column is filled from its upper end: in a height of 100 with a margin
        // of 5, a first child of 30 begins at 65.
        room.begin[Along()] += _direction == Direction::Right ? place : own.size.y - place - length;
        place += length + _gap;
    }
}
