#pragma once

#include "shelf/prototype/GridData.h"

#include <glm/vec2.hpp>

namespace Brindlemoor::Game {

// A prototype level for placement checks. Follows its pieces and balls, so the level must outlive it.
class LevelState {
public:
    explicit LevelState(const Data::LevelData& level);
    explicit LevelState(Data::LevelData&&) = delete;

    int Width() const { return _width; }
    int Height() const { return _height; }
    const std::vector<Data::PieceData>& Pieces() const { return _level.pieces; }
    const std::vector<Data::BallData>& Balls() const { return _level.balls; }
    static std::string Key(Cell cell);  // "3,-1"
    bool IsObstacle(Cell cell) const { return _obstacles.contains(cell); }
    bool IsBlackCell(Cell cell) const { return _blackCells.contains(cell); }

private:
    const Data::LevelData& _level;
    int _width, _height;
    CellSet _obstacles, _blackCells;
};

namespace PiecePlacement {

enum class BlockReason { Ok, Wall, Piece, Ball };

// Dimensions of a displayed board, centred on the local origin.
struct BoardRect {
    float cellSize;
    glm::vec2 size;
    int gridHeight;
};

std::vector<Cell> GetOccupiedCells(const Data::PieceData& piece, Cell position);
BlockReason CanPlaceReason(const LevelState& state, int pieceIndex, Cell position);
bool CanPlace(const LevelState& state, int pieceIndex, Cell position);
Cell CalcPreview(const LevelState& state, int pieceIndex, Cell target);

// Both throw if `cellSize` isn't positive.
Cell LocalToGrid(glm::vec2 localPosition, const BoardRect& board);
glm::vec2 GridToLocal(Cell cell, const BoardRect& board);  // the upper left corner
// For a piece between cells. Other pieces and balls block it as soon as it touches their cells, walls only
// once it overlaps them by more than `colPad`.
BlockReason FreeCanPlace(const LevelState& state, int pieceIndex, glm::vec2 pieceLocalPosition,
                         const BoardRect& board, float colPad);

}  // namespace PiecePlacement

}  // namespace Brindlemoor::Game
