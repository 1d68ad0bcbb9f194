#pragma once

#include "engine/draw/DrawList.h"

// A band of changing width and colour, with soft edges. Give its points one by one, in the list's own space.
class Ribbon {
public:
    Ribbon(DrawList& list, const Paint& paint);

    // `along` is the direction of the band there, of length 1.
    void Add(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color);

private:
    DrawList& _list;
    glm::vec2 _art;
    std::uint32_t _count = 0;
};
