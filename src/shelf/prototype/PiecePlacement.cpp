/*
 * Checks where a piece of a level may stand, both on whole cells and while it floats between them.
 * LevelState supplies the board, WhatBlocks judges a single cell, and CanPlaceReason and
 * FreeCanPlace combine its answers over the cells of a piece. CalcPreview walks cell by cell with
 * CanPlace, while LocalToGrid and GridToLocal convert between cells, whose y grows upwards, and
 * display coordinates centred on the board. Nothing here changes the level.
 */
#include "shelf/prototype/PiecePlacement.h"

#include "shelf/prototype/GridSteps.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace Brindlemoor::Game {

// Size, walls and black cells are copied here, so later changes to them in the level go unnoticed,
// unlike changes to its pieces and balls.
LevelState::LevelState(const Data::LevelData& level)
    : _level(level),
      _width(level.width),
      _height(level.height),
      _blackCells(level.blackCells.begin(), level.blackCells.end()) {
    for (const auto& wall : level.obstacles) _obstacles.insert(wall.position);
}

std::string LevelState::Key(Cell cell) {
    return fmt::format("{},{}", cell.x, cell.y);
}

namespace PiecePlacement {

static BlockReason WhatBlocks(const LevelState& state, int pieceIndex, Cell cell) {
    if (!IsOnGrid(cell, state) || state.IsObstacle(cell) || state.IsBlackCell(cell)) return BlockReason::Wall;
    const auto& pieces = state.Pieces();
    const auto& piece = pieces.at(std::size_t(pieceIndex));
    // Pieces are told apart by address, so a piece never blocks itself, even if ids repeat.
    for (const auto& other : pieces)
        if (&other != &piece && Covers(other, cell)) return BlockReason::Piece;
    const bool isBallInTheWay = std::ranges::any_of(
        state.Balls(), [&](const auto& ball) { return ball.position == cell && ball.color != piece.color; });
    return isBallInTheWay ? BlockReason::Ball : BlockReason::Ok;
}

std::vector<Cell> GetOccupiedCells(const Data::PieceData& piece, Cell position) {
    std::vector<Cell> cells;
    for (const Cell part : piece.footprint) cells.push_back(position + part);
    return cells;
}

BlockReason CanPlaceReason(const LevelState& state, int pieceIndex, Cell position) {
    // A ball is only remembered, because a later cell may still hit a wall or another piece, which
    // take precedence.
    auto reason = BlockReason::Ok;
    for (const Cell cell : GetOccupiedCells(state.Pieces().at(std::size_t(pieceIndex)), position)) {
        const auto here = WhatBlocks(state, pieceIndex, cell);
        if (here == BlockReason::Wall || here == BlockReason::Piece) return here;
        if (here == BlockReason::Ball) reason = here;
    }
    return reason;
}

bool CanPlace(const LevelState& state, int pieceIndex, Cell position) {
    return CanPlaceReason(state, pieceIndex, position) == BlockReason::Ok;
}

// The start cell isn't checked. If only (2,0) is blocked on the way from (0,0) to (3,2), the piece
// stops at (1,0) and then goes up to (1,2).
Cell CalcPreview(const LevelState& state, int pieceIndex, Cell target) {
    return StepTowards(state.Pieces().at(std::size_t(pieceIndex)).position, target,
                       [&](Cell next) { return CanPlace(state, pieceIndex, next); });
}

Cell LocalToGrid(glm::vec2 local, const BoardRect& board) {
    // Written as a negation so that NaN is refused too.
    if (!(board.cellSize > 0)) throw std::invalid_argument("The cells of a board need a size");
    // Rows are counted from the top and then flipped. With 4 x 4 cells of size 1, the point (-1.5,
    // 1.5) gives column 0 and row 0 from the top, which is the cell (0,3).
    const Cell fromUpperLeft =
        glm::floor((glm::vec2(local.x, -local.y) + board.size / 2.0f) / board.cellSize);
    return {fromUpperLeft.x, board.gridHeight - 1 - fromUpperLeft.y};
}

glm::vec2 GridToLocal(Cell cell, const BoardRect& board) {
    if (!(board.cellSize > 0)) throw std::invalid_argument("The cells of a board need a size");
    return {float(cell.x) * board.cellSize - board.size.x / 2,
            board.size.y / 2 - float(board.gridHeight - 1 - cell.y) * board.cellSize};
}

BlockReason FreeCanPlace(const LevelState& state, int pieceIndex, glm::vec2 pieceLocalPosition,
                         const BoardRect& board, float colPad) {
    // The first obstacle in the square shrunk by `pad`: only walls, or everything but walls.
    const auto firstIn = [&](glm::vec2 upperLeft, float pad, bool isWallAskedFor) {
        // Local y points up, so inwards from the upper left corner means right and down. For the
        // same reason the loop below lets y fall.
        const glm::vec2 inwards(pad, -pad), diagonal(board.cellSize, -board.cellSize);
        const Cell from = LocalToGrid(upperLeft + inwards, board);
        const Cell to = LocalToGrid(upperLeft + diagonal - inwards, board);
        for (int y = from.y; y >= to.y; --y)
            for (int x = from.x; x <= to.x; ++x)
                if (const auto reason = WhatBlocks(state, pieceIndex, {x, y});
                    reason != BlockReason::Ok && (reason == BlockReason::Wall) == isWallAskedFor)
                    return reason;
        return BlockReason::Ok;
    };
    for (const Cell part : state.Pieces().at(std::size_t(pieceIndex)).footprint) {
        const glm::vec2 upperLeft = pieceLocalPosition + glm::vec2(part) * board.cellSize;
        if (const auto reason = firstIn(upperLeft, 0, false); reason != BlockReason::Ok) return reason;
        if (const auto reason = firstIn(upperLeft, colPad, true); reason != BlockReason::Ok) return reason;
    }
    return BlockReason::Ok;
}

}  // namespace PiecePlacement

}  // namespace Brindlemoor::Game
