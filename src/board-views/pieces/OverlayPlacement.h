#pragma once

#include "core-play/board/BoardContext.h"
#include "core-play/model/LevelData.h"

#include <glm/vec2.hpp>

#include <optional>
#include <span>

// The places of overlays on a piece, in cells from the piece's anchor. Footprints must not be empty.
namespace OverlayPlacement {

constexpr glm::vec2 MiddleOf(Cell cell) {
    return glm::vec2(cell) + MiddleOfCell;
}
// The middle of the bounding box.
glm::vec2 MiddleOf(std::span<const Cell> footprint);

// An overlay along a row or a column of cells.
struct Line {
    glm::vec2 middle{0};
    int length = 1;

    bool operator==(const Line&) const = default;
};

// The arrow of a piece that is limited to one axis lies on its longest row or column. Free pieces have none.
std::optional<Line> GetArrowPlacement(std::span<const Cell> footprint, MovementConstraint constraint);

// The lock lies in the middle of bars and rectangles, and on the bend of other shapes. Its chains run from
// there to the piece's edges.
struct Lock {
    glm::vec2 middle{0};
    Line horizontalChain, verticalChain;

    bool operator==(const Lock&) const = default;
};
Lock GetLockPlacement(std::span<const Cell> footprint);

// The cell that shows the count: the lowest of the rightmost ones.
Cell GetTextCell(std::span<const Cell> footprint);

enum class TextPositioning { RightMostFirst, MiddleOfShape };
// The middle of the text cell, or the mean of the middles of all cells.
glm::vec2 GetPieceTextPosition(std::span<const Cell> footprint,
                               TextPositioning positioning = TextPositioning::RightMostFirst);

}  // namespace OverlayPlacement
