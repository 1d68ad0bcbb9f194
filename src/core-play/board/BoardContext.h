#pragma once

#include "core-play/model/Cell.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <span>

// A cell's anchor is its upper left corner: cell (x, y) covers the square from x to x + 1 and from y - 1 to
// y. Balls, floor tiles and piece cells are placed at their anchors, pieces at the middle of their cells.
inline constexpr glm::vec2 MiddleOfCell{0.5f, -0.5f};  // from the anchor

// Converts between cells of the loaded level and world positions.
class BoardContext {
public:
    BoardContext() = default;
    // With `velmoraStyleScale` views keep their own size regardless of the cell size.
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
    // The middle of the footprint's bounding box, for a piece with this anchor.
    glm::vec3 MiddleOf(Cell anchor, std::span<const Cell> footprint) const;

    // Expects the position of an anchor: the middle of a cell's square belongs to the row below.
    Cell WorldToCell(glm::vec2 world) const;
    // The cell with the nearest anchor; ties go to the even coordinate.
    Cell WorldToCellCentered(glm::vec2 world) const;

private:
    int _width = 0;
    int _height = 0;
    float _cellSize = 1;
    glm::vec3 _origin{0};
    bool _velmoraStyleScale = true;
};
