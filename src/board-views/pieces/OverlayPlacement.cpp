/*
 * Works out where arrows, locks and counts go on a piece from nothing but the list of its cells.
 * The bounding box settles bars and rectangles; other shapes are searched for their longest line
 * or their best connected cell. The functions share no state and can be called in any order.
 */
#include "board-views/pieces/OverlayPlacement.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cstdint>
#include <numeric>
#include <tuple>
#include <unordered_map>
#include <utility>
#include <vector>

namespace {

struct Bounds {
    Cell lowest, highest;

    explicit Bounds(std::span<const Cell> cells) : lowest(cells.front()), highest(cells.front()) {
        for (const Cell cell : cells) {
            lowest = glm::min(lowest, cell);
            highest = glm::max(highest, cell);
        }
    }
    Cell Size() const { return highest - lowest + 1; }
    // The sum becomes floating point before it is halved, so columns 0 and 1 give 0.5 and not 0.
    glm::vec2 Middle() const { return glm::vec2(lowest + highest) / 2.0f + MiddleOfCell; }
};

bool IsFilledRectangle(std::span<const Cell> footprint) {
    const Cell size = Bounds(footprint).Size();
    // Needs distinct cells: an L of three has a box of 2 x 2 and fails with 3 against 4, but a
    // repeated cell would make it pass. The product is taken in 64 bits so that a large box can't
    // overflow.
    return std::int64_t(footprint.size()) == std::int64_t(size.x) * size.y;
}

// The number of cells that follow `from` without a gap.
int CountExtent(Cell from, const CellSet& cells, Cell step) {
    int count = 0;
    while (cells.contains(from + (count + 1) * step)) ++count;
    return count;
}

constexpr Cell Left{-1, 0}, Right{1, 0}, Up{0, 1}, Down{0, -1};

// The cell with the most neighbours. Ties go to corners, then to the cell nearest to the centre of mass.
Cell FindBend(std::span<const Cell> footprint) {
    const CellSet cells(footprint.begin(), footprint.end());
    const int count = int(footprint.size());
    const Cell sum = std::accumulate(footprint.begin(), footprint.end(), Cell(0));

    const auto rank = [&](Cell cell) {
        const auto has = [&](Cell side) { return int(cells.contains(cell + side)); };
        const bool isCorner = (has(Left) || has(Right)) && (has(Up) || has(Down));
        // This is the way from the centre of mass times the number of cells. The factor is the
        // same for every cell, so the ranking stays right without a division: for (0, 0), (1, 0)
        // and (0, 1) the sum is (1, 1), and (0, 0) gets (-1, -1).
        const glm::dvec2 away(cell * count - sum);
        return std::tuple(has(Left) + has(Right) + has(Up) + has(Down), isCorner, -glm::dot(away, away));
    };
    return *std::ranges::max_element(footprint, {}, rank);
}

}  // namespace

glm::vec2 OverlayPlacement::MiddleOf(std::span<const Cell> footprint) {
    return Bounds(footprint).Middle();
}

std::optional<OverlayPlacement::Line> OverlayPlacement::GetArrowPlacement(std::span<const Cell> footprint,
                                                                          MovementConstraint constraint) {
    if (constraint == MovementConstraint::Free) return std::nullopt;
    const int along = constraint == MovementConstraint::Horizontal ? 0 : 1, across = 1 - along;
    const Bounds all(footprint);
    if (IsFilledRectangle(footprint)) return Line{all.Middle(), all.Size()[along]};

    // Ties go to the line that reaches the length first.
    Line longest{.length = 0};
    std::unordered_map<int, std::vector<Cell>> lines;
    for (const Cell cell : footprint) {
        auto& line = lines[cell[across]];
        line.push_back(cell);
        // The length runs from end to end, so a gap in the line counts towards it.
        const Bounds bounds(line);
        if (bounds.Size()[along] > longest.length) longest = {bounds.Middle(), bounds.Size()[along]};
    }
    return longest;
}

OverlayPlacement::Lock OverlayPlacement::GetLockPlacement(std::span<const Cell> footprint) {
    const Bounds all(footprint);
    const Cell size = all.Size();
    if (size.x == 1 || size.y == 1 || IsFilledRectangle(footprint))
        return {all.Middle(), {all.Middle(), size.x}, {all.Middle(), size.y}};

    const Cell bend = FindBend(footprint);
    const CellSet cells(footprint.begin(), footprint.end());
    const int left = CountExtent(bend, cells, Left), right = CountExtent(bend, cells, Right);
    const int down = CountExtent(bend, cells, Down), up = CountExtent(bend, cells, Up);
    const glm::vec2 middle = MiddleOf(bend);
    // A chain's middle moves from the bend by half the difference of its arms: with none on the
    // left and 2 on the right it moves by 1 and is 3 long.
    return {middle,
            {middle + glm::vec2(right - left, 0) / 2.0f, left + right + 1},
            {middle + glm::vec2(0, up - down) / 2.0f, down + up + 1}};
}

Cell OverlayPlacement::GetTextCell(std::span<const Cell> footprint) {
    // Negating y turns the maximum into the lowest: of (2, 0) and (2, 1), 0 beats -1.
    return *std::ranges::max_element(footprint, {}, [](Cell cell) { return std::pair(cell.x, -cell.y); });
}

glm::vec2 OverlayPlacement::GetPieceTextPosition(std::span<const Cell> footprint,
                                                 TextPositioning positioning) {
    if (positioning == TextPositioning::RightMostFirst) return MiddleOf(GetTextCell(footprint));
    const Cell sum = std::accumulate(footprint.begin(), footprint.end(), Cell(0));
    return glm::vec2(sum) / float(footprint.size()) + MiddleOfCell;
}
