#pragma once

#include "board-views/themes/Materials.h"
#include "engine/draw/Sprite.h"

#include <string_view>

// How a theme dresses the parts of the board. Whatever it lacks is the default's.
struct BoardSkin {
    std::string_view art;  // its folder below assets/art; sprites have the default's names there
    std::string_view background = "board/background";
    Color wall = Materials::Wall, wallSide = Materials::WallSide;
    Color floor = Materials::Floor, floorGap = Materials::FloorGap;
    Color shadow = Materials::Shadow;

    // Where a ball bears what it carries.
    struct Mark {
        glm::vec2 place;
        float size;
    };
    Mark star{{0, 0}, 0.4f}, key{{0.2f, -0.2f}, 0.5f}, hand{{-0.2f, -0.16f}, 0.5f};

    Sprite Find(std::string_view name) const;
    // Empty when it has none of its own.
    Sprite FindOwn(std::string_view name) const;
};
