#pragma once

#include "engine/draw/DrawList.h"
#include "engine/draw/Sprite.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

// A sprite in a size of its own, around the middle of its place.
struct SpriteShape {
    Sprite sprite;
    glm::vec2 size{0};
    float artSize = 1;  // how long a unit of art is where the sprite keeps its shape
    SpriteFill fill = SpriteFill::Stretched;
    bool flipX = false;
    bool flipY = false;
    glm::vec4 visible{0, 0, 1, 1};  // the part that is drawn: left, top, right, bottom
    glm::vec4 cell{0, 0, 1, 1};     // the part of the art that fills the size, if it is stretched
    float margin = 0;               // empty room all around, for an outline
    bool isSoft = false;            // tilted edges fade out, instead of showing their pixels as steps

    void Draw(DrawList& list, const Placement& placement) const;

private:
    void DrawGrid(DrawList& list, const Placement& placement) const;
};
