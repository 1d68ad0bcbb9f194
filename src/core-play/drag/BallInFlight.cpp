/*
 * Hands a ball over from the floor or a dispenser to a piece and keeps the piece open meanwhile.
 * Taking the ball raises the piece's count of pending animations and destroying the flight lowers
 * it again, so the flight's lifetime is what holds the piece open. Land passes shared ownership to
 * the landing callback, while Count updates the model at once, without waiting for the animation.
 */
#include "core-play/drag/BallInFlight.h"

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/drag/BallComboTracker.h"
#include "core-play/drag/SpecialCollectableFlightHelper.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/PieceModel.h"
#include "engine/core/ProcessWide.h"
#include "engine/scene/SceneObject.h"

BallFlights& BallFlights::Get() {
    static ProcessWide<BallFlights> flights;
    return *flights;
}

std::shared_ptr<BallInFlight> BallInFlight::Take(BallView& ball, PieceView& piece, int segment, Cell local) {
    return std::shared_ptr<BallInFlight>(new BallInFlight(ball, piece, segment, local));
}

BallInFlight::BallInFlight(BallView& ball, PieceView& piece, int segment, Cell local)
    : _ball(ball),
      _piece(piece),
      _segment(piece.SegmentObject(segment)),
      _segmentIndex(segment),
      _place(_segment->ToLocal(piece.CellPosition(local))) {
    piece.IncrementPendingBallAnimation();
    BallLayerController::Get().Unregister(ball);
    BallLayerController::Get().UnregisterDispenserBall(ball);
    if (ball.IsCoveredByCrate()) ball.SetCoveredByCrate(false);
    ball.SetColliderState(false);
    // No longer among the balls on the floor, but still destroyed with the board.
    ball.Object().SetParent(*piece.Object().Parent());
}

BallInFlight::~BallInFlight() {
    if (_piece) _piece->DecrementPendingBallAnimation();
}

void BallInFlight::Count(LevelSpawner& board, Cell from) {
    const auto self = shared_from_this();
    const BallKeyConfig key{_ball->HasKey(), _ball->KeyColor()};
    _isReported = board.IsPlayed();
    if (_isReported) BallFlights::Get().OnTaken(*this);
    // The index dates from Take and isn't adjusted when segments are removed, so Count has to run
    // before that happens.
    _piece->GetModel()->AddConsumedAtSegment(_segmentIndex);
    SpecialCollectableFlightHelper::ApplyKeyAndHammerWithOptionalFlight(_ball.Get(), board.GetLevelModel(),
                                                                        board.ActivePieces(), key, from);
}

// A piece that has shrunk has a new segment object, of one cell.
SceneObject* BallInFlight::Segment() const {
    if (_segment) return _segment.Get();
    return _piece ? &_piece->SegmentObject(0) : nullptr;
}

BallView* BallInFlight::Ball() const {
    return Segment() ? _ball.Get() : nullptr;
}

glm::vec2 BallInFlight::Target() const {
    // Needs a non-null Segment(), which Land ensures through Ball(). The offset belongs to the old
    // segment object, so for a replacement its own origin is used.
    return Segment()->ToWorld(_segment ? _place : glm::vec2(0));
}

void BallInFlight::Land() {
    if (!Ball()) return;
    BallLayerController::Get().AbsorbBall(*_ball, *Segment(), Target(),
                                          [self = shared_from_this()]() mutable {
                                              // Read on landing because PieceAbsorption calls
                                              // Count, which sets it, after Land.
                                              if (self->_isReported) {
                                                  BallComboTracker::Get().NotifySwallowComplete();
                                                  BallFlights::Get().OnLanded(*self);
                                              }
                                              // Gives up the flight now, even if the callback
                                              // itself is kept longer.
                                              self.reset();
                                          });
}
