/*
 * Holds the pieces, balls and walls of a level in play, with the counters and flags around them.
 * Callers read through const accessors and write through setters that take an index into Pieces()
 * or Balls(). These indices stay the same during a level, as dead pieces and absorbed balls are
 * flagged and not erased.
 */
#pragma once

#include "engine/core/Event.h"
#include "shelf/prototype/GridData.h"

// State of a running prototype level.
namespace Brindlemoor::Game {

class GameState {
public:
    struct PieceRuntime {
        int id = 0;
        ElementColor color{};
        int ballsRequired = 0;
        Cell position{0};
        // Offsets from `position`: with the position (2,3), the part (1,0) covers the cell (3,3).
        std::vector<Cell> footprint;
        int collected = 0;
        bool dead = false;
        double collapsing = 0;  // start time of the collapse; 0: not collapsing
    };
    struct BallRuntime {
        ElementColor color{};
        Cell position{0};
        bool alive = true;
    };

    // -1: no piece is selected.
    int SelectedPieceIndex = -1;
    bool Dragging = false;
    Event<> OnMovesChanged;
    Event<> OnWon;

    void InitFromLevel(const Data::LevelData& level);

    int Width() const { return _width; }
    int Height() const { return _height; }
    int Moves() const { return _moves; }
    bool Won() const { return _won; }
    const std::vector<PieceRuntime>& Pieces() const { return _pieces; }
    const std::vector<BallRuntime>& Balls() const { return _balls; }
    const CellSet& Obstacles() const { return _obstacles; }
    bool HasObstacleAt(Cell cell) const { return _obstacles.contains(cell); }

    void AddMove();
    void SetWon();

    // No-ops if the index is invalid.
    void SetPiecePosition(int pieceIndex, Cell position);
    void SetPieceCollected(int pieceIndex, int collected);
    void SetPieceDead(int pieceIndex, bool isDead);
    void SetPieceCollapsing(int pieceIndex, double startTime);
    void SetBallAlive(int ballIndex, bool isAlive);

private:
    int _width = 0, _height = 0, _moves = 0;
    bool _won = false;
    std::vector<PieceRuntime> _pieces;
    std::vector<BallRuntime> _balls;
    // Filled by InitFromLevel; no setter changes it.
    CellSet _obstacles;
};

}  // namespace Brindlemoor::Game
