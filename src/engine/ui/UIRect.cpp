/*
 * Turns anchors, pivot, offset and size into a position and size within the parent's room.
 * `LayOut` computes both and `Place` stores them; `ScreenPoint` and `Contains` then work from the
 * stored size, so they reflect the last layout and not later changes to the settings.
 */
#include "engine/ui/UIRect.h"

#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIGraphic.h"

#include <glm/common.hpp>

void UIRect::SetPosition(glm::vec2 position) {
    _settings.position = position;
}

void UIRect::SetAnchors(glm::vec2 min, glm::vec2 max) {
    _settings.anchorMin = min;
    _settings.anchorMax = max;
}

glm::vec2 UIRect::ScreenPoint(glm::vec2 part) const {
    return Object().ToWorld((part - _settings.pivot) * _size);
}

bool UIRect::Contains(glm::vec2 screenPosition) const {
    // A scale of 0 can't be inverted.
    const glm::vec2 scale = Object().WorldScale();
    if (scale.x == 0 || scale.y == 0) return false;
    // The reverse of `ScreenPoint`: with a central pivot and a size of 200 x 100, the local point
    // (50, -25) becomes (0.75, 0.25). The lower bound avoids dividing by 0 in an empty rectangle.
    const glm::vec2 part =
        Object().ToLocal(screenPosition) / glm::max(_size, glm::vec2(1e-6f)) + _settings.pivot;
    return part.x >= 0 && part.y >= 0 && part.x <= 1 && part.y <= 1;
}

void UIRect::LayOut(const Room& above) {
    // Adopts changes that were made to the object's position instead of the rectangle's.
    if (_isPlaced) _settings.position += glm::vec2(Object().Position()) - _placed;
    const glm::vec2 from = above.begin + _settings.anchorMin * above.size;
    const glm::vec2 to = above.begin + _settings.anchorMax * above.size;
    // In a parent of width 400 that begins at -200, anchors 0 and 1 with a size of -20 and a
    // central pivot give x = 0 and a width of 380.
    Place(glm::mix(from, to, _settings.pivot) + _settings.position, to - from + _settings.size);
}

void UIRect::Place(glm::vec2 position, glm::vec2 size) {
    _size = glm::max(size, glm::vec2(0));
    if (!_isPlaced || position != _placed) Object().SetPosition(position);
    // The next layout compares the object's position with this one: if something moved the object
    // from 10 to 15 meanwhile, the offset grows by 5.
    _placed = position;
    _isPlaced = true;
}

// Each axis is decided on its own: a size of 200 x 0 keeps its width and takes the height from the
// graphic.
glm::vec2 UIRect::WantedSize() const {
    glm::vec2 wanted = _settings.size;
    if (wanted.x > 0 && wanted.y > 0) return wanted;
    if (const auto* graphic = Object().Find<UIGraphic>()) {
        const glm::vec2 contents = graphic->WantedSize();
        if (wanted.x <= 0) wanted.x = contents.x;
        if (wanted.y <= 0) wanted.y = contents.y;
    }
    return wanted;
}

void UIRect::OnEnable() {
    Canvas::NoteNewcomer();
}

void UIRect::CopyLook(SceneObject& copy) const {
    copy.Add<UIRect>(_settings);
}

void SafeArea::LayOut(const Room& above) {
    const Device::Area& area = Device::Get().SafeArea();
    const glm::vec2 screen = Device::Get().ScreenSize();
    const glm::vec2 from = area.corner / screen, to = (area.corner + area.size) / screen;
    // Anchors are shares of the parent, so this fits only if the parent covers the screen. On a
    // height of 2000, an area from 100 to 1900 gives 0.05 and 0.95. They are replaced in every
    // layout.
    SetAnchors({_clear.left ? from.x : 0, _clear.bottom ? from.y : 0},
               {_clear.right ? to.x : 1, _clear.top ? to.y : 1});
    UIRect::LayOut(above);
}
