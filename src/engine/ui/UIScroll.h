#pragma once

#include "engine/ui/ITouchTarget.h"
#include "engine/ui/UIRect.h"

// A window on a column that is higher than itself. A finger pulls the column, also one that came down on a
// button in it, and it glides on when it is let go. Its only child is the column, hung up at the top.
class UIScroll final : public UIRect, public IDragTarget {
public:
    explicit UIScroll(Settings settings) : UIRect(settings) {}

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

    float _offset = 0;
    float _speed = 0;  // in canvas units a second
    bool _isPulled = false;
};
