/*
 * Converts between cells and world positions by scaling with the cell size and shifting by the
 * origin. Both directions work with anchors; only MiddleOf adds the half cell to a middle.
 */
#include "core-play/board/BoardContext.h"

#include <glm/common.hpp>

#include <cmath>

// In cells. Absorbs the rounding errors of positions that lie exactly on an anchor.
constexpr float Tolerance = 1e-4f;

BoardContext::BoardContext(int width, int height, float cellSize, glm::vec3 origin, bool velmoraStyleScale)
    : _width(width),
      _height(height),
      _cellSize(cellSize),
      _origin(origin),
      _velmoraStyleScale(velmoraStyleScale) {}

bool BoardContext::InBounds(Cell cell) const {
    return cell.x >= 0 && cell.y >= 0 && cell.x < _width && cell.y < _height;
}

Cell BoardContext::Clamp(Cell cell) const {
    // On a board of 5 by 5 cells, (7, -2) becomes (4, 0).
    return glm::min(glm::max(cell, Cell(0)), Cell(_width - 1, _height - 1));
}

glm::vec3 BoardContext::GridToWorld(glm::vec2 cell) const {
    return _origin + glm::vec3(cell * _cellSize, 0);
}

glm::vec3 BoardContext::MiddleOf(Cell anchor, std::span<const Cell> footprint) const {
    Cell lowest(0), highest(0);
    // An empty footprint counts as one cell at the anchor.
    if (!footprint.empty()) lowest = highest = footprint.front();
    for (const Cell local : footprint) {
        lowest = glm::min(lowest, local);
        highest = glm::max(highest, local);
    }
    // Local cells (0, 0) and (1, 0) at anchor (2, 3) have their middle at (3, 2.5), in cells.
    return GridToWorld(glm::vec2(anchor) + glm::vec2(lowest + highest) / 2.0f + MiddleOfCell);
}

Cell BoardContext::WorldToCell(glm::vec2 world) const {
    // An anchor computed as 2.99999 still gives cell 3, not 2.
    return Cell(glm::floor((world - glm::vec2(_origin)) / _cellSize + Tolerance));
}

Cell BoardContext::WorldToCellCentered(glm::vec2 world) const {
    const glm::vec2 cell = (world - glm::vec2(_origin)) / _cellSize;
    return {std::lrint(cell.x), std::lrint(cell.y)};
}
