/*
 * Scrolls by shifting the room of the first child by `_offset`. `OnPull` moves the offset with the
 * finger and measures a speed; after `OnLetGo`, `OnUpdate` lets the content glide on and eases any
 * overscroll back. `OnUpdate` does nothing during a drag, so the two don't compete for the offset.
 */
#include "engine/ui/UIScroll.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

constexpr float KeptInASecond = 0.05f;    // share of the speed left after a second of gliding
constexpr float GiveBeyondEnd = 0.35f;    // share of a finger's movement that is applied while overscrolled
constexpr float BackInASecond = 0.0005f;  // share of the overscroll left after a second

float UIScroll::MaxOffset() const {
    const auto* content = Object().ChildCount() > 0 ? Object().Child(0).Find<UIRect>() : nullptr;
    return content ? std::max(content->Size()[_along] - Size()[_along], 0.0f) : 0;
}

void UIScroll::SetOffset(float offset) {
    _offset = std::clamp(offset, 0.0f, MaxOffset());
    _speed = 0;
}

void UIScroll::ShowInMiddle(const UIRect& part) {
    Canvas::LayOutAll();  // a list that was just filled has no length yet
    const glm::vec2 apart =
        Object().ToLocal(ScreenPoint({0.5f, 0.5f})) - Object().ToLocal(part.ScreenPoint({0.5f, 0.5f}));
    // In a vertical view, a part 100 below the middle gives 100 and raises the offset by as much.
    // Sideways, both the distance and `_way` change sign.
    SetOffset(_offset + _way * apart[_along]);
}

UIRect::Room UIScroll::RoomFor(int child) const {
    Room room = GetRoom();
    if (child == 0) {
        room.begin[_along] += _way * _offset;
        return room;
    }
    const float most = MaxOffset();
    if (most <= 0) {
        room.size[_along] = 0;
        return room;
    }
    const float before = std::clamp(_way < 0 ? _offset : most - _offset, 0.0f, most);
    // The bar's share of the view equals the view's share of the content. For a view of 200 and
    // content of 800, `most` is 600 and the scale 0.25; at offset 0, a vertical bar of 50 begins
    // at 600 * 0.25 = 150, the top.
    const float scale = room.size[_along] / (room.size[_along] + most);
    room.begin[_along] += before * scale;
    room.size[_along] *= scale;
    return room;
}

bool UIScroll::TakesDrag(glm::vec2 way) const {
    // If everything fits, the drag is refused and thus left to a scroll view further up.
    return std::abs(way[_along]) > std::abs(way[1 - _along]) && MaxOffset() > 0;
}

void UIScroll::OnPull(glm::vec2 way) {
    const float pull = _way * way[_along] / Object().WorldScale()[_along];
    const bool isBeyondEnd = _offset < 0 || _offset > MaxOffset();
    _offset += pull * (isBeyondEnd ? GiveBeyondEnd : 1);
    if (!_givesAtEnds) _offset = std::clamp(_offset, 0.0f, MaxOffset());
    const auto seconds = float(Clock::Get().UnscaledDeltaTime());
    // Averaging evens out jerky fingers: 500 followed by 300 gives 400. The first pull of a drag
    // counts in full, so no older speed mixes in.
    if (seconds > 0) _speed = _isPulled ? std::lerp(_speed, pull / seconds, 0.5f) : pull / seconds;
    _isPulled = true;
}

void UIScroll::OnUpdate() {
    if (_isPulled) return;
    const auto seconds = float(Clock::Get().UnscaledDeltaTime());
    _offset += _speed * seconds;
    // The power makes the decay independent of the frame rate: two steps of half a second leave
    // the same 5% as one of a second.
    _speed *= std::pow(KeptInASecond, seconds);
    const float end = std::clamp(_offset, 0.0f, MaxOffset());
    if (_offset == end) return;
    _speed = 0;
    if (!_givesAtEnds) _offset = end;
    _offset = end + (_offset - end) * std::pow(BackInASecond, seconds);
    // The easing only approaches the end, so the last half unit is skipped.
    if (std::abs(_offset - end) < 0.5f) _offset = end;
}
