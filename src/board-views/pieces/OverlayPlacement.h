#pragma once

#include "core-play/board/BoardContext.h"
#include "core-play/model/LevelData.h"

#include <glm/vec2.hpp>

#include <optional>
#include <span>

// Where the things lie that a piece bears. All places count in cells from the piece's anchor. Every footprint
// has at least one cell.
namespace OverlayPlacement {

constexpr glm::vec2 MiddleOf(Cell cell) {
    return glm::vec2(cell) + MiddleOfCell;
}
// The middle of the box around all cells.
glm::vec2 MiddleOf(std::span<const Cell> footprint);

// Something that lies over cells in a row or in a column.
struct Line {
    glm::vec2 middle{0};
    int length = 1;

    bool operator==(const Line&) const = default;
};

// The arrow of a piece that moves only one way lies on its longest row or column. Free pieces have none.
std::optional<Line> GetArrowPlacement(std::span<const Cell> footprint, MovementConstraint constraint);

// A lock hangs in the middle of bars and rectangles, and where other shapes bend; its chains run from there
// to the piece's edges.
struct Lock {
    glm::vec2 middle{0};
    Line horizontalChain, verticalChain;

    bool operator==(const Lock&) const = default;
};
Lock GetLockPlacement(std::span<const Cell> footprint);

// Of the cells farthest to the right the lowest one bears the count.
Cell GetTextCell(std::span<const Cell> footprint);

}  // namespace OverlayPlacement
