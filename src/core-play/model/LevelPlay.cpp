/*
 * Plays a level by driving a LevelModel and standing in for its views. The balls on the floor live
 * here, while those in dispensers stay in the model. A move passes CanMove, sets the piece's
 * position, which can already bring balls from dispensers, then takes matching floor balls one at
 * a time. Balls from both sources end in Absorb. Pieces that leave meanwhile are collected through
 * OnPieceRemoved and closed at the end of the move or wait round.
 */
#include "core-play/model/LevelPlay.h"

#include "core-play/model/DispenseGate.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/PieceModel.h"

#include <algorithm>

LevelPlay::LevelPlay(const LevelData& level)
    : _level(std::make_shared<LevelModel>(level, std::make_shared<VisualDispenseGate>())),
      _floorBalls(level.balls) {
    Listen(_level->OnPieceRemoved,
           [this](std::shared_ptr<PieceModel> piece) { _removedPieces.push_back(std::move(piece)); });
    Listen(_level->OnBallDispensed,
           [this](const auto& piece, const auto& dispenser, Cell, const BallConfig& ball) {
               HandleBallDispensed(*piece, *dispenser, ball);
           });
    Listen(_level->OnLevelCompleted, [this] { _isWon = true; });
}

bool LevelPlay::CanMove(const PieceModel& piece, Cell step) const {
    const auto axis = piece.OrientationConstraint();
    if (!_level->CanBeDragged(piece)) return false;
    if (axis == MovementConstraint::Horizontal && step.y != 0) return false;
    if (axis == MovementConstraint::Vertical && step.x != 0) return false;

    const Cell to = piece.Position() + step;
    // Only cells that the step newly enters are checked. A piece on locals (0,0) and (1,0)
    // stepping by (1,0) checks just (1,0), as (0,0) lands where the piece already stood. A full
    // segment or a hidden piece has no slot, and an empty slot equals no ball's, so every ball
    // blocks it.
    const auto passesBalls = [&](Cell local) {
        if (std::ranges::find(piece.Footprint(), local + step) != piece.Footprint().end()) return true;
        const auto ball = std::ranges::find(_floorBalls, to + local, &BallConfig::position);
        return ball == _floorBalls.end() ||
               piece.GetAbsorbSlot(*piece.TryGetSegmentIndexAtLocal(local)) == SlotFor(*ball);
    };
    return _level->CanRestAt(piece, to) && std::ranges::all_of(piece.Footprint(), passesBalls);
}

bool LevelPlay::Move(const std::shared_ptr<PieceModel>& piece, Cell step) {
    if (!CanMove(*piece, step)) return false;
    piece->SetPosition(piece->Position() + step);
    // Each ball can promote a layer or remove a segment, so the search restarts after every one.
    while (AbsorbOneFloorBall(*piece)) {
    }
    CloseRemovedPieces();
    return true;
}

void LevelPlay::Wait() {
    constexpr double LongerThanAnyPause = 1;
    const auto countWaitingBalls = [&] {
        int balls = 0;
        for (const auto& dispenser : _level->Dispensers()) balls += dispenser->Count();
        return balls;
    };
    int before;
    do {
        // Ends with the first round that takes no ball: counts of 5, 4, 4 mean two ticks.
        before = countWaitingBalls();
        _level->DispenseGate()->Tick(_now += LongerThanAnyPause);
        CloseRemovedPieces();
    } while (countWaitingBalls() < before);
}

bool LevelPlay::AbsorbOneFloorBall(PieceModel& piece) {
    for (int i = 0; i < static_cast<int>(piece.Segments().size()); ++i) {
        for (const Cell local : piece.Segments()[i]->locals) {
            const Cell cell = piece.Position() + local;
            const auto ball = std::ranges::find(_floorBalls, cell, &BallConfig::position);
            if (ball == _floorBalls.end() || piece.GetAbsorbSlot(i) != SlotFor(*ball)) continue;
            // Copied and erased before Absorb, whose events may run further rules; the ball is
            // then already gone from the floor.
            const BallConfig taken = *ball;
            _floorBalls.erase(ball);
            Absorb(piece, i, taken, cell);
            // Absorb may have changed the segments that both loops walk over, so neither may
            // continue.
            return true;
        }
    }
    return false;
}

void LevelPlay::HandleBallDispensed(PieceModel& piece, DispenserModel& dispenser, const BallConfig& ball) {
    const auto taker = _level->FindTaker(piece, dispenser, ball);
    if (!taker) return;
    Absorb(piece, *piece.TryGetSegmentIndexAtLocal(*taker), ball, dispenser.Position());
    dispenser.TryPop();
}

void LevelPlay::Absorb(PieceModel& piece, int segmentIndex, const BallConfig& ball, Cell from) {
    piece.AddConsumedAtSegment(segmentIndex);
    if (ball.key.hasKey) _level->ApplyKeyToAllPieces(ball.key);
    if (ball.hasHand) _level->ApplyHammerBallConsumed(from);
}

// The list is emptied first, so a piece that a callback removes waits for the next call instead of
// growing the list during the loop.
void LevelPlay::CloseRemovedPieces() {
    for (const auto& piece : std::exchange(_removedPieces, {})) piece->NotifyViewCloseComplete();
}
