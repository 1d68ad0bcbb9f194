#pragma once

#include "core-play/model/LevelModel.h"
#include "engine/core/EventListener.h"

// Simulates a level without views, input and frames: pieces move from cell to cell, balls are taken at once,
// and pieces have closed by the end of the move. For tests and for programs that judge levels.
class LevelPlay : public EventListener {
public:
    explicit LevelPlay(const LevelData& level);
    LevelPlay(const LevelPlay&) = delete;
    LevelPlay& operator=(const LevelPlay&) = delete;

    LevelModel& Level() { return *_level; }
    const LevelModel& Level() const { return *_level; }
    const std::vector<BallConfig>& FloorBalls() const { return _floorBalls; }
    bool IsWon() const { return _isWon; }

    // Whether the player could drag the piece by one cell. `step` is a unit step along an axis.
    bool CanMove(const PieceModel& piece, Cell step) const;
    // Returns false and changes nothing when the piece can't move.
    bool Move(const std::shared_ptr<PieceModel>& piece, Cell step);
    // Lets the dispensers serve the pieces beside them for as long as they can; their pauses only pass here.
    void Wait();

private:
    bool AbsorbOneFloorBall(PieceModel& piece);
    void HandleBallDispensed(PieceModel& piece, DispenserModel& dispenser, const BallConfig& ball);
    void Absorb(PieceModel& piece, int segmentIndex, const BallConfig& ball, Cell from);
    void CloseRemovedPieces();

    std::shared_ptr<LevelModel> _level;
    std::vector<BallConfig> _floorBalls;
    std::vector<std::shared_ptr<PieceModel>> _removedPieces;
    double _now = 0;
    bool _isWon = false;
};
