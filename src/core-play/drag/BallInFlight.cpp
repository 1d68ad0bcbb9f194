#include "core-play/drag/BallInFlight.h"

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/drag/BallComboTracker.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/LevelModel.h"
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
    // Away from the balls that lie on the floor, and still a part of the board.
    ball.Object().SetParent(*piece.Object().Parent());
}

BallInFlight::~BallInFlight() {
    if (_piece) _piece->DecrementPendingBallAnimation();
}

// Where the first lock hangs that a key fits.
static std::optional<glm::vec2> FindLock(const LevelSpawner& board, ElementColor key) {
    for (const PieceView* piece : board.ActivePieces())
        if (piece->GetModel() && piece->GetModel()->WouldAcceptKey(key)) return piece->KeyLockPosition();
    return std::nullopt;
}

// Key and hand fly to where they belong, and do there what they are for.
static void SendKeyAndHand(BallView& ball, const LevelSpawner& board, Cell from) {
    const auto level = board.GetLevelModel();
    const auto key = ball.Key();
    const auto lock = key ? FindLock(board, *key) : std::nullopt;
    const auto crate = ball.HasHand() ? level->TryGetHammerTargetPiece(from) : nullptr;
    if (!lock && !crate) return;
    const auto struck = crate ? std::optional(board.FindView(*crate)->CenterOfMassPosition()) : std::nullopt;
    ball.RunDetachedKeyAndHandFlight(lock, struck, [=] {
        if (lock) level->ApplyKeyToAllPieces(*key);
        if (!crate) return;
        // Another hand may have opened this crate meanwhile.
        crate->IsCrated() ? crate->HitCrate() : level->ApplyHammerBallConsumed(from);
    });
}

void BallInFlight::Count(LevelSpawner& board, Cell from) {
    const auto self = shared_from_this();
    BallFlights::Get().OnTaken(*this);
    _piece->GetModel()->AddConsumedAtSegment(_segmentIndex);
    if (_ball) SendKeyAndHand(*_ball, board, from);
}

// A piece that was given another shape has new segments.
SceneObject* BallInFlight::Segment() const {
    if (_segment) return _segment.Get();
    return _piece && _piece->GetModel() ? &_piece->SegmentObject(0) : nullptr;
}

BallView* BallInFlight::Ball() const {
    return Segment() ? _ball.Get() : nullptr;
}

glm::vec2 BallInFlight::Target() const {
    if (_segment) return _segment->ToWorld(_place);
    return _piece->CellPosition(_piece->GetModel()->Footprint().front());
}

void BallInFlight::Land() {
    if (!Ball()) return;
    BallLayerController::Get().AbsorbBall(*_ball, *Segment(), Target(),
                                          [self = shared_from_this()]() mutable {
                                              BallComboTracker::Get().NotifySwallowComplete();
                                              BallFlights::Get().OnLanded(*self);
                                              self.reset();
                                          });
}
