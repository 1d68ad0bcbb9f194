#pragma once

#include "engine/ui/ITouchTarget.h"
#include "engine/ui/UIRect.h"

// A scroll view with inertia, vertical or sideways. Drags may also begin on buttons inside.
//
// The first child is the content, aligned to the top or left. An optional second one is the scroll bar, which
// is sized and placed to match the visible part, with a length of 0 if everything fits.
class UIScroll final : public UIRect, public IDragTarget {
public:
    struct Settings {
        UIRect::Settings rect;
        bool isSideways = false;
        bool givesAtEnds = true;  // allows overscrolling a little
    };
    explicit UIScroll(Settings settings)
        : UIRect(settings.rect),
          _along(settings.isSideways ? 0 : 1),
          _way(settings.isSideways ? -1 : 1),
          _givesAtEnds(settings.givesAtEnds) {}

    // How far the content is scrolled, from 0 to its end.
    float Offset() const { return _offset; }
    void SetOffset(float offset);
    // Scrolls `part` to the middle of the view, as far as the ends allow.
    void ShowInMiddle(const UIRect& part);

    Room RoomFor(int child) const override;
    bool Clips() const override { return true; }
    void OnUpdate() override;

    void OnTouched() override { _speed = 0; }
    bool TakesDrag(glm::vec2 way) const override;
    void OnPull(glm::vec2 way) override;
    void OnLetGo() override { _isPulled = false; }

private:
    float MaxOffset() const;

    int _along;  // the axis: 0 is x, 1 is y
    float _way;  // in which the content moves when the offset grows
    bool _givesAtEnds;
    float _offset = 0;
    float _speed = 0;  // in canvas units a second
    bool _isPulled = false;
};
