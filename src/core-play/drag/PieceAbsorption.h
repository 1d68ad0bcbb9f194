#pragma once

#include "core-play/model/LevelData.h"

class BallView;
class DispenserView;
class LevelSpawner;
class PieceView;

// How a piece takes balls in: those that it is dragged over, and those that a dispenser hands to it. Each
// call may fill the piece and close it.
class PieceAbsorption {
public:
    PieceAbsorption(LevelSpawner& board, PieceView& piece) : _board(board), _view(piece) {}

    // At most one ball for each cell of the piece.
    void TryAbsorbBalls();
    // The cell that is nearest to the dispenser takes the ball. False when nothing in the piece wants it.
    bool AbsorbFromDispenser(DispenserView& dispenser, const BallConfig& config);

private:
    struct Taker {
        int segment;
        Cell local;
    };

    // `from` is the cell where the ball lay.
    void Absorb(Taker taker, BallView& ball, Cell from);

    LevelSpawner& _board;
    PieceView& _view;
};
