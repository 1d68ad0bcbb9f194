#pragma once

#include "core-play/model/Cell.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <span>

struct Box;

// Cells measure one unit of the world. A cell's anchor is its upper left corner: cell (x, y) covers the
// square from x to x + 1 and from y - 1 to y. Balls, floor tiles and the cells of pieces stand at their
// anchors, a piece at the middle of its cells.
inline constexpr glm::vec2 MiddleOfCell{0.5f, -0.5f};  // from the anchor

constexpr glm::vec2 MiddleOf(Cell cell) {
    return glm::vec2(cell) + MiddleOfCell;
}
// What cells cover in the world, and its middle.
Box BoxAround(const CellBounds& cells);
glm::vec2 MiddleOf(std::span<const Cell> cells);

// The size of the loaded level, and where its cells lie in the world.
class BoardContext {
public:
    BoardContext() = default;
    BoardContext(int width, int height) : _width(width), _height(height) {}

    int Width() const { return _width; }
    int Height() const { return _height; }

    bool InBounds(Cell cell) const;
    Cell Clamp(Cell cell) const;

    static glm::vec3 GridToWorld(glm::vec2 cell) { return {cell, 0}; }
    // The cell with the nearest anchor; halfway between two, the one with the even number.
    static Cell WorldToCell(glm::vec2 world);

private:
    int _width = 0;
    int _height = 0;
};
