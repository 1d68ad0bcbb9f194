#pragma once

#include "engine/ui/ITouchTarget.h"
#include "engine/ui/UIRect.h"

// A window on a column that is higher than itself. A finger pulls the column, also one that came down on a
// button in it, and it glides on when it is let go. Its first child is the column, hung up at the top. A
// second one is its bar: it lies beside the part of the way that is seen, and is as high as nothing when all
// is seen.
class UIScroll final : public UIRect, public IDragTarget {
public:
    struct Settings {
        UIRect::Settings rect;
        bool givesAtEnds = true;  // a finger can pull the column a little beyond them
    };
    explicit UIScroll(Settings settings) : UIRect(settings.rect), _givesAtEnds(settings.givesAtEnds) {}

    // How far the column is moved up, from 0 to its end.
    float Offset() const { return _offset; }
    void SetOffset(float offset);
    // Brings a part of the column into the middle of the window.
    void ShowInMiddle(const UIRect& part);

    Room RoomFor(int child) const override;
    bool Clips() const override { return true; }
    void OnUpdate() override;

    void OnTouched() override { _speed = 0; }
    bool TakesDrag(glm::vec2 way) const override;
    void OnPull(glm::vec2 way) override;
    void OnLetGo() override { _isPulled = false; }

private:
    float MostOffset() const;

    bool _givesAtEnds;
    float _offset = 0;
    float _speed = 0;  // in canvas units a second
    bool _isPulled = false;
};
