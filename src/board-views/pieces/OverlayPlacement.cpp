#include "board-views/pieces/OverlayPlacement.h"

#include "core-play/board/BoardContext.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cstdint>
#include <numeric>
#include <tuple>
#include <unordered_map>
#include <utility>
#include <vector>

namespace {

bool IsFilledRectangle(std::span<const Cell> footprint) {
    const Cell size = CellBounds(footprint).Size();
    return std::int64_t(footprint.size()) == std::int64_t(size.x) * size.y;
}

// How many cells follow on one without a gap.
int CountExtent(Cell from, const CellSet& cells, Cell step) {
    int count = 0;
    while (cells.contains(from + (count + 1) * step)) ++count;
    return count;
}

constexpr Cell Left{-1, 0}, Right{1, 0}, Up{0, 1}, Down{0, -1};

// The cell with the most neighbours; of several a corner, the one nearest to the middle of the mass.
Cell FindBend(std::span<const Cell> footprint) {
    const CellSet cells(footprint.begin(), footprint.end());
    const int count = int(footprint.size());
    const Cell sum = std::accumulate(footprint.begin(), footprint.end(), Cell(0));

    const auto rank = [&](Cell cell) {
        const auto has = [&](Cell side) { return int(cells.contains(cell + side)); };
        const bool isCorner = (has(Left) || has(Right)) && (has(Up) || has(Down));
        const glm::dvec2 away(cell * count - sum);
        return std::tuple(has(Left) + has(Right) + has(Up) + has(Down), isCorner, -glm::dot(away, away));
    };
    return *std::ranges::max_element(footprint, {}, rank);
}

}  // namespace

std::optional<OverlayPlacement::Line> OverlayPlacement::GetArrowPlacement(std::span<const Cell> footprint,
                                                                          MovementConstraint constraint) {
    if (constraint == MovementConstraint::Free) return std::nullopt;
    const int along = constraint == MovementConstraint::Horizontal ? 0 : 1, across = 1 - along;
    if (IsFilledRectangle(footprint)) return Line{MiddleOf(footprint), CellBounds(footprint).Size()[along]};

    // Of several longest ones, the first that reaches the length.
    Line longest{.length = 0};
    std::unordered_map<int, std::vector<Cell>> lines;
    for (const Cell cell : footprint) {
        auto& line = lines[cell[across]];
        line.push_back(cell);
        const int length = CellBounds(line).Size()[along];
        if (length > longest.length) longest = {MiddleOf(line), length};
    }
    return longest;
}

OverlayPlacement::Lock OverlayPlacement::GetLockPlacement(std::span<const Cell> footprint) {
    const Cell size = CellBounds(footprint).Size();
    if (size.x == 1 || size.y == 1 || IsFilledRectangle(footprint)) {
        const glm::vec2 middle = MiddleOf(footprint);
        return {middle, {middle, size.x}, {middle, size.y}};
    }

    const Cell bend = FindBend(footprint);
    const CellSet cells(footprint.begin(), footprint.end());
    const int left = CountExtent(bend, cells, Left), right = CountExtent(bend, cells, Right);
    const int down = CountExtent(bend, cells, Down), up = CountExtent(bend, cells, Up);
    const glm::vec2 middle = MiddleOf(bend);
    return {middle,
            {middle + glm::vec2(right - left, 0) / 2.0f, left + right + 1},
            {middle + glm::vec2(0, up - down) / 2.0f, down + up + 1}};
}

Cell OverlayPlacement::GetTextCell(std::span<const Cell> footprint) {
    return *std::ranges::max_element(footprint, {}, [](Cell cell) { return std::pair(cell.x, -cell.y); });
}
