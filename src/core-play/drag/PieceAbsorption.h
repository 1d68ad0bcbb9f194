#pragma once

#include "core-play/model/LevelData.h"

class BallView;
class DispenserModel;
class DispenserView;
class LevelSpawner;
class PieceModel;
class PieceView;

// Lets a piece take the balls that it is dragged over and those that a dispenser offers. Each call may fill
// and close the piece.
class PieceAbsorption {
public:
    PieceAbsorption(LevelSpawner& board, PieceView& piece) : _board(board), _view(piece) {}

    // At most one ball for each cell of the piece.
    void TryAbsorbBalls();
    // Handles LevelModel::OnBallDispensed.
    static void Serve(LevelSpawner& board, const PieceModel& piece, DispenserModel& dispenser,
                      const BallConfig& ball);

private:
    struct Taker {
        int segment;
        Cell local;
    };

    // The matching cell nearest to the dispenser takes the ball. False when the ball isn't taken.
    bool AbsorbFromDispenser(DispenserView& dispenser, const BallConfig& config);
    // `from` is the cell where the ball lay.
    void Absorb(Taker taker, BallView& ball, Cell from);

    LevelSpawner& _board;
    PieceView& _view;
};
