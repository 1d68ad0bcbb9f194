#pragma once

#include "engine/ui/UIRect.h"

// Places its children on arcs above a focal point, `itemsPerRing` on each.
class FanLayout final : public UIRect {
public:
    struct Settings {
        UIRect::Settings rect;
        glm::vec2 focalOffset{0, -670};  // from the middle
        float startRadius = 820, radiusStep = 250;
        float arcSpanDegrees = 42;
        int itemsPerRing = 3;
    };
    explicit FanLayout(Settings settings) : UIRect(settings.rect), _fan(settings) {}

    // From the middle of the rectangle.
    glm::vec2 SlotOf(int index, int count) const;
    Room RoomFor(int child) const override;

private:
    Settings _fan;
};
