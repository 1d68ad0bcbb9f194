#pragma once

#include "core-play/model/Cell.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <span>

// A cell's anchor is its upper left corner: cell (x, y) covers the square from x to x + 1 and from y - 1 to
// y. Balls, floor tiles and the cells of pieces stand at their anchors, a piece at the middle of its cells.
inline constexpr glm::vec2 MiddleOfCell{0.5f, -0.5f};  // from the anchor

// Where the cells of the loaded level lie in the world.
class BoardContext {
public:
    BoardContext() = default;
    // With `velmoraStyleScale` views keep their own size, whatever the size of a cell.
    BoardContext(int width, int height, float cellSize = 1, glm::vec3 origin = glm::vec3(0),
                 bool velmoraStyleScale = true);

    int Width() const { return _width; }
    int Height() const { return _height; }
    float CellSize() const { return _cellSize; }
    glm::vec3 Origin() const { return _origin; }
    float VisualScale() const { return _velmoraStyleScale ? 1 : _cellSize; }

    bool InBounds(Cell cell) const;
    Cell Clamp(Cell cell) const;

    glm::vec3 GridToWorld(glm::vec2 cell) const;
    glm::vec3 GridToWorld(Cell cell) const { return GridToWorld(glm::vec2(cell)); }
    // The middle of all cells of a footprint with this anchor.
    glm::vec3 MiddleOf(Cell anchor, std::span<const Cell> footprint) const;

    // For anchor positions: the middle of a cell's square belongs to the row below.
    Cell WorldToCell(glm::vec2 world) const;
    // The cell with the nearest anchor; halfway between two, the one with the even number.
    Cell WorldToCellCentered(glm::vec2 world) const;

private:
    int _width = 0;
    int _height = 0;
    float _cellSize = 1;
    glm::vec3 _origin{0};
    bool _velmoraStyleScale = true;
};
