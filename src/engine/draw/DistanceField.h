#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include <glm/vec2.hpp>

// Turns a drawn shape into distances from its edge, so that it can be drawn in every size and weight.
struct DistanceField {
    // `coverage` has `drawnSize` pixels from 0 to 255, `detail` of them to one of the field. The field has
    // `reach` more of its own on every side, up to which distances are told.
    DistanceField(std::span<const std::uint8_t> coverage, glm::ivec2 drawnSize, int detail, int reach);

    glm::ivec2 size;
    std::vector<std::uint8_t> distances;  // 0 is `reach` outside, 255 as far inside
};
