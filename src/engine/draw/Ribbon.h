#pragma once

#include "engine/draw/DrawList.h"

// A band of changing width and colour, with soft edges. Give its points one by one, in the list's own space.
class Ribbon {
public:
    Ribbon(DrawList& list, const Paint& paint);

    // `along` is the direction of the band there, of length 1. Where the band widens or narrows fast, its
    // edge faces backwards or forwards: `facing` is the way out on its left side, x along and y across.
    void Add(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color,
             glm::vec2 facing = {0, 1});
    // Half a circle before the first point or after the last, which has the same values.
    void AddRoundBegin(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color);
    void AddRoundEnd(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color);

private:
    DrawList& _list;
    glm::vec2 _art;
    std::uint32_t _count = 0;
};
