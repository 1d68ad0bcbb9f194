#pragma once

#include "engine/ui/ITouchTarget.h"
#include "engine/ui/UIRect.h"

// A vertical scroll view with inertia. Drags may also begin on buttons inside.
//
// The first child is the content, aligned to the top. An optional second one is the scroll bar, which is
// sized and placed to match the visible part, with a height of 0 if everything fits.
class UIScroll final : public UIRect, public IDragTarget {
public:
    struct Settings {
        UIRect::Settings rect;
        bool givesAtEnds = true;  // allows overscrolling a little
    };
    explicit UIScroll(Settings settings) : UIRect(settings.rect), _givesAtEnds(settings.givesAtEnds) {}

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

    bool _givesAtEnds;
    float _offset = 0;
    float _speed = 0;  // in canvas units a second
    bool _isPulled = false;
};
