#pragma once

#include "engine/ui/UIRect.h"

#include <vector>

// Puts what lies below its object one after the other: a column from the top, or a row from the left. It is
// as long as that needs, and hidden ones take no room.
class UIList final : public UIRect {
public:
    enum class Direction { Down, Right };

    struct Settings {
        UIRect::Settings rect;
        Direction direction = Direction::Down;
        float gap = 0;     // between two
        float margin = 0;  // before the first and after the last
    };
    explicit UIList(Settings settings)
        : UIRect(settings.rect),
          _direction(settings.direction),
          _gap(settings.gap),
          _margin(settings.margin) {}

    void LayOut(const Room& above) override;
    Room RoomFor(int child) const override { return _rooms.at(std::size_t(child)); }
    glm::vec2 WantedSize() const override;

private:
    int Along() const { return _direction == Direction::Right ? 0 : 1; }

    Direction _direction;
    float _gap, _margin;
    std::vector<Room> _rooms;
};
