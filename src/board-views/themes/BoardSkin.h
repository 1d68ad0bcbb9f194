#pragma once

#include "board-views/themes/Materials.h"
#include "engine/draw/Sprite.h"

#include <string_view>

// A theme's art and colours for the board. Everything that it lacks comes from the default theme.
struct BoardSkin {
    std::string_view art;  // its folder below assets/art, where sprites have the same names as the default's
    std::string_view background = "board/background";
    Color wall = Materials::Wall, wallSide = Materials::WallSide;
    Color floor = Materials::Floor, floorGap = Materials::FloorGap;
    Color shadow = Materials::Shadow;

    // The place and size of a mark on a ball.
    struct Mark {
        glm::vec2 place;
        float size;
    };
    Mark star{{0, 0}, 0.4f}, key{{0.2f, -0.2f}, 0.5f}, hand{{-0.2f, -0.16f}, 0.5f};

    Sprite Find(std::string_view name) const;
    // Without the fallback: empty when the theme lacks the sprite.
    Sprite FindOwn(std::string_view name) const;
};
