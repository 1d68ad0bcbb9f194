#pragma once

#include "core-play/model/LevelData.h"

class BallView;
class DispenserModel;
class DispenserView;
class LevelSpawner;
class PieceModel;
class PieceView;

// How a piece takes balls in: those that it is dragged over, and those that a dispenser hands to it. Each
// call may fill the piece and close it.
class PieceAbsorption {
public:
    PieceAbsorption(LevelSpawner& board, PieceView& piece) : _board(board), _view(piece) {}

    // At most one ball for each cell of the piece.
    void TryAbsorbBalls();
    // A dispenser offers its front ball to a piece.
    static void Serve(LevelSpawner& board, const PieceModel& piece, DispenserModel& dispenser,
                      const BallConfig& ball);

private:
    struct Taker {
        int segment;
        Cell local;
    };

    // The cell that is nearest to the dispenser takes the ball. False when nothing in the piece wants it.
    bool AbsorbFromDispenser(DispenserView& dispenser, const BallConfig& config);
    // `from` is the cell where the ball lay.
    void Absorb(Taker taker, BallView& ball, Cell from);

    LevelSpawner& _board;
    PieceView& _view;
};
