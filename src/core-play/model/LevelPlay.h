#pragma once

#include "core-play/model/LevelModel.h"
#include "engine/core/EventListener.h"

// Plays a level by its rules alone, without views, fingers and frames: pieces go from cell to cell, balls are
// swallowed at once, and pieces have closed by the end of the move. For tests and for programs that judge
// levels.
class LevelPlay : public EventListener {
public:
    explicit LevelPlay(const LevelData& level);
    LevelPlay(const LevelPlay&) = delete;
    LevelPlay& operator=(const LevelPlay&) = delete;

    LevelModel& Level() { return *_level; }
    const LevelModel& Level() const { return *_level; }
    const std::vector<BallConfig>& FloorBalls() const { return _floorBalls; }
    bool IsWon() const { return _isWon; }

    // Whether a finger could drag the piece one cell this way: `step` is a neighbour's distance along an
    // axis.
    bool CanMove(const PieceModel& piece, Cell step) const;
    // Does so. False, with nothing changed, when it can't be done.
    bool Move(const std::shared_ptr<PieceModel>& piece, Cell step);
    // Lets the dispensers serve whoever stands at them for as long as they can. A move takes no time of its
    // own.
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
