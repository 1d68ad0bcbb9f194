#pragma once

#include "engine/draw/DrawList.h"

// A band of varying width and colour with antialiased edges. Points are in the list's own space.
class Ribbon {
public:
    Ribbon(DrawList& list, const Paint& paint);

    // `along` is the normalised direction of the band. `facing` is the outward normal of its left edge, x
    // along and y across, for places where the width changes quickly.
    void Add(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color,
             glm::vec2 facing = {0, 1});
    // A semicircular cap before the first point or after the last, with the same values as that point.
    void AddRoundBegin(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color);
    void AddRoundEnd(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color);

private:
    DrawList& _list;
    glm::vec2 _art;
    std::uint32_t _count = 0;
};
