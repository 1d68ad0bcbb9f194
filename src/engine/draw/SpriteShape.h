#pragma once

#include "engine/draw/DrawList.h"
#include "engine/draw/Sprite.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

// Draws a sprite at any size, centred on the placement's origin.
struct SpriteShape {
    Sprite sprite;
    glm::vec2 size{0};
    float artSize = 1;  // length of an art unit in borders and tiles
    SpriteFill fill = SpriteFill::Stretched;
    bool flipX = false;
    bool flipY = false;
    glm::vec4 visible{0, 0, 1, 1};  // the part that is drawn: left, top, right, bottom
    glm::vec4 cell{0, 0, 1, 1};     // the part of the art that is drawn, if it is stretched
    float margin = 0;               // extra space on every side, for an outline
    bool isSoft = false;            // antialiases the edges of rotated sprites

    void Draw(DrawList& list, const Placement& placement) const;

private:
    void DrawGrid(DrawList& list, const Placement& placement) const;
};
