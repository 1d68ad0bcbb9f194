#pragma once

#include "engine/ui/UIRect.h"

#include <vector>

// Lays out its children in a column from the top or a row from the left. Its length follows from theirs;
// inactive children take no room.
class UIList final : public UIRect {
public:
    enum class Direction { Down, Right };

    struct Settings {
        UIRect::Settings rect;
        Direction direction = Direction::Down;
        float gap = 0;         // between neighbours
        glm::vec2 margins{0};  // before the first and after the last
    };
    explicit UIList(Settings settings)
        : UIRect(settings.rect),
          _direction(settings.direction),
          _gap(settings.gap),
          _margins(settings.margins) {}

    void LayOut(const Room& above) override;
    Room RoomFor(int child) const override { return _rooms.at(std::size_t(child)); }
    glm::vec2 WantedSize() const override;

private:
    int Along() const { return _direction == Direction::Right ? 0 : 1; }

    Direction _direction;
    float _gap;
    glm::vec2 _margins;
    std::vector<Room> _rooms;
};
