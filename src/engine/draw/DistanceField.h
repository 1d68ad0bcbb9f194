#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include <glm/vec2.hpp>

// A signed distance field of a shape, from which it can be drawn at any size and weight.
struct DistanceField {
    // `coverage` has `drawnSize` pixels from 0 to 255, of which `detail` x `detail` make one pixel of the
    // field. The field gets a margin of `reach` pixels on every side; distances are clamped to it.
    DistanceField(std::span<const std::uint8_t> coverage, glm::ivec2 drawnSize, int detail, int reach);

    glm::ivec2 size;
    std::vector<std::uint8_t> distances;  // 0 is `reach` pixels outside the edge, 255 as far inside
};
