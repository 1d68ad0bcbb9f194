/*
 * Decides what each booster may aim at and carries out its effect on the board's models. Taps are
 * matched to the nearest piece cell or ball within a limited reach, measured in squared distances.
 * Magnet and hook pair a ball with a segment through its AbsorbSlot, take the ball out of the
 * field or a dispenser, and hand it over as a BallInFlight; the blaster shrinks a piece to one
 * cell. A ball from a dispenser goes through Fetch, which detaches its view, and PopFront, which
 * removes it from the queue, in that order.
 */
#include "boosters/BoosterTargets.h"

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "board-views/ColorUtilities.h"
#include "board-views/DispenserView.h"
#include "board-views/pieces/PieceEffects.h"
#include "board-views/pieces/PieceView.h"
#include "boosters/BoosterEffects.h"
#include "core-play/drag/BallInFlight.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/DispenseGate.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"

#include <glm/gtx/norm.hpp>

#include <algorithm>
#include <limits>
#include <map>
#include <ranges>

// In cells; PieceReach2 is squared.
constexpr float PieceReach2 = 0.5f;
// Multiplied by the cell size before use, and squared only for comparing distances.
constexpr float BallReach = 0.8f;
// Until a ball that leaves its dispenser no longer covers the next one.
constexpr float ClearSeconds = 0.2f;

namespace {

// A ball that a booster can take, and where it is.
struct Source {
    // Stays null when FindBall picks a queued ball; Fetch then gets the view from the dispenser.
    BallView* ball = nullptr;
    DispenserView* dispenser = nullptr;  // that it waits in
    int place = 0;                       // in the dispenser's queue
};

// Prefers balls on the floor, then the front balls of dispensers, then the ones behind them.
std::optional<Source> FindBall(const LevelSpawner& board, AbsorbSlot slot) {
    for (BallView* ball : BallLayerController::Get().GetFieldBalls())
        if (SlotFor(*ball) == slot) return Source{ball};
    // The first match behind a front ball is only remembered, as a later dispenser may have one in
    // front. With a match at place 2 of the first dispenser and at place 0 of the second, the
    // second one wins.
    std::optional<Source> hidden;
    for (DispenserView* dispenser : board.ActiveDispensers()) {
        const DispenserModel& queue = *dispenser->GetModel();
        for (int place = 0; place < queue.Count(); ++place) {
            if (SlotFor(*queue.TryPeekAt(place)) != slot) continue;
            if (place == 0) return Source{nullptr, dispenser, 0};
            if (!hidden) hidden = {nullptr, dispenser, place};
            break;
        }
    }
    return hidden;
}

// A ball in a dispenser stays in its queue, as the front ball, until PopFront. Nothing else can take it
// meanwhile. Null when the ball has no view.
BallView* Fetch(const Source& source) {
    if (!source.dispenser) return source.ball;
    DispenserModel& queue = *source.dispenser->GetModel();
    // Moves the wanted ball to the front of the model's queue first, then lets the view catch up,
    // so that the view to detach belongs to the new front ball.
    if (queue.TryBubbleToFront(source.place)) source.dispenser->ForceRefresh();
    const auto front = queue.TryPeek();
    return front ? source.dispenser->TryDetachViewForBall(*front) : nullptr;
}

// The next ball waits until the popped one, which leaves after this time, no longer covers it.
void PopFront(const LevelSpawner& board, DispenserModel& queue, float leavesAfter = 0) {
    // The hold is in place before the pop brings up the next ball. For a ball that leaves after
    // 0.3 seconds it lasts 0.3 + 0.2 = 0.5 seconds.
    if (const auto gate = board.GetLevelModel()->DispenseGate())
        gate->HoldBack(queue, leavesAfter + ClearSeconds);
    queue.TryPop();
}

// Callers ask for this before they take the ball, because a ball on the floor is located by its
// current position.
Cell CellOf(const LevelSpawner& board, const Source& source) {
    if (source.dispenser) return source.dispenser->GetModel()->Position();
    return board.GetBoardContext().WorldToCell(glm::vec2(source.ball->Object().WorldPosition()));
}

// Ties go to dispensers, to the first of them. A tap on the ball behind counts for the front ball.
std::optional<Source> FindTappedBall(const LevelSpawner& board, glm::vec2 tap) {
    const float reach = BallReach * board.GetBoardContext().CellSize();
    const auto distanceTo = [tap](const BallView* ball) {
        // Infinitely far rather than left out, so that std::min below still works when only one of
        // a dispenser's two balls can be tapped.
        if (!ball || ball->IsCoveredByCrate()) return std::numeric_limits<float>::infinity();
        return glm::distance2(BallLayerController::BallVisualCenter(*ball), tap);
    };
    std::optional<Source> nearest;
    float shortest = reach * reach;
    if (BallView* ball = BallLayerController::Get().FindNearestFieldBall(tap, reach)) {
        nearest = {ball};
        shortest = distanceTo(ball);
    }
    for (DispenserView* dispenser : board.ActiveDispensers()) {
        BallView* const front = dispenser->GetFrontBallView();
        const float distance = std::min(distanceTo(front), distanceTo(dispenser->GetBackBallView()));
        // Starts with <= so that a dispenser beats a floor ball at the same distance; once a
        // dispenser leads, another must be strictly nearer. At squared distances 0.25 for the ball
        // and both dispensers, the first dispenser is chosen.
        const bool isNearer = nearest && nearest->dispenser ? distance < shortest : distance <= shortest;
        if (!front || !isNearer || board.GetLevelModel()->IsUnderCrate(dispenser->GetModel()->Position()))
            continue;
        nearest = {front, dispenser};
        shortest = distance;
    }
    return nearest;
}

// The segment is an index into the piece's segments, and local is a cell relative to the piece's
// position.
struct Taker {
    PieceView* piece;
    int segment;
    Cell local;
};

// Each cell into which the hook can drop such a ball.
std::vector<Taker> FindTakers(const LevelSpawner& board, AbsorbSlot slot) {
    // Holds one entry per open cell, not per segment: a segment with three open cells appears
    // three times in the list that HookBall picks from.
    std::vector<Taker> takers;
    for (PieceView* view : board.ActivePieces()) {
        const auto piece = view->GetModel();
        if (!piece || !BoosterTargets::TakesBalls(*piece)) continue;
        for (int i = 0; i < int(piece->Segments().size()); ++i) {
            if (piece->GetAbsorbSlot(i) != slot) continue;
            for (const Cell local : piece->Segments()[std::size_t(i)]->locals)
                if (!board.GetLevelModel()->IsUnderCrate(piece->Position() + local))
                    takers.push_back({view, i, local});
        }
    }
    return takers;
}

}  // namespace

bool BoosterTargets::TakesBalls(const PieceModel& piece) {
    return piece.MustLeave() && !piece.IsMystery() && !piece.IsCrated() && !piece.IsLocked() &&
           !piece.IsIced();
}

bool BoosterTargets::IsValidBlasterTarget(const PieceModel& piece) {
    // A piece of a single cell has nothing to lose to the blaster.
    return piece.MustLeave() && !piece.IsConnectedPiece() && piece.Footprint().size() > 1 &&
           piece.OrientationConstraint() == MovementConstraint::Free;
}

bool BoosterTargets::HasAny(const LevelSpawner& board, BoosterType type) {
    if (type == BoosterType::GrapplingHook) return !FindHookableBalls(board).empty();
    // Looks only at the pieces; whether a ball of the right colour is left for the magnet isn't
    // checked.
    const auto isTarget = type == BoosterType::Magnet ? &TakesBalls : &IsValidBlasterTarget;
    return std::ranges::any_of(board.ActivePieces(), [isTarget](const PieceView* piece) {
        return piece->GetModel() && isTarget(*piece->GetModel());
    });
}

std::optional<BoosterTargets::PieceCell> BoosterTargets::FindNearestPieceCell(
    const LevelSpawner& board, glm::vec2 tap, bool (*isSought)(const PieceModel&)) {
    const float cellSize = board.GetBoardContext().CellSize();
    const CellSet covered = board.GetClosedCrateCoveredCellsSet();
    std::optional<PieceCell> nearest;
    // Half a squared cell, so the reach is about 0.71 cells. With a cell size of 2 the limit is
    // 0.5 * 4 = 2, a distance of about 1.41.
    float shortest = PieceReach2 * cellSize * cellSize;
    for (PieceView* view : board.ActivePieces()) {
        const auto piece = view->GetModel();
        if (!piece || !isSought(*piece)) continue;
        for (const Cell local : piece->Footprint()) {
            // Cells hidden by a closed crate can't be tapped, but the crate's own cells can.
            if (!piece->IsCrate() && covered.contains(piece->Position() + local)) continue;
            const float distance = glm::distance2(view->CellPosition(local), tap);
            // The first candidate may lie exactly at the limit; later ones must be strictly
            // nearer, so ties keep the first.
            if (nearest ? distance >= shortest : distance > shortest) continue;
            nearest = {view, local};
            shortest = distance;
        }
    }
    return nearest;
}

BoosterTargets::Balls BoosterTargets::PullBalls(LevelSpawner& board, PieceCell target) {
    Balls balls;
    const auto piece = target.piece->GetModel();
    const auto tapped = piece->TryGetSegmentIndexAtLocal(target.local);
    if (!tapped) return balls;
    // Fixed by the tapped segment for the whole pull. Other segments of the piece that want the
    // same colour and stars are filled as well, in the order of their index.
    const AbsorbSlot wanted{piece->GetActiveColor(*tapped),
                            piece->Segments()[std::size_t(*tapped)]->hasStars};

    // Counts by id rather than by index, and spreads the balls over the cells in turn: for a
    // segment with two cells, balls one to three go to cells 0, 1 and 0.
    std::map<int, std::size_t> sent;  // by segment
    // Each ball can complete a segment or the piece and change the rest of the board, so nothing is cached.
    while (target.piece->GetModel() == piece) {
        const auto slots = std::views::iota(0, int(piece->Segments().size()));
        const auto found =
            std::ranges::find_if(slots, [&](int index) { return piece->GetAbsorbSlot(index) == wanted; });
        const auto source = found == slots.end() ? std::nullopt : FindBall(board, wanted);
        if (!source) break;
        const Cell from = CellOf(board, *source);
        BallView* const ball = Fetch(*source);
        if (!ball) break;
        if (source->dispenser)
            PopFront(board, *source->dispenser->GetModel(), MagnetView::LaunchSeconds(balls.size()));

        const auto segment = piece->Segments()[std::size_t(*found)];
        const Cell cell = segment->locals[sent[segment->id]++ % segment->locals.size()];
        // Read before Take changes the count, with this ball added by hand. If the inner layer
        // needs 3 balls and 2 are in, this gives 3 and the pull stops after this ball.
        const int swallowed = piece->GetConsumedCountForSegment(*found) + 1;
        balls.push_back(BallInFlight::Take(*ball, *target.piece, *found, cell));
        balls.back()->Count(board, from);
        // One magnet only fills one layer; the colour below needs another.
        if (segment->hasInnerLayer && swallowed == segment->innerLayerRequiredBalls) break;
    }
    return balls;
}

std::vector<BallView*> BoosterTargets::FindHookableBalls(const LevelSpawner& board) {
    std::vector<BallView*> balls = BallLayerController::Get().GetFieldBalls();
    for (const DispenserView* dispenser : board.ActiveDispensers())
        if (BallView* front = dispenser->GetFrontBallView();
            front && !board.GetLevelModel()->IsUnderCrate(dispenser->GetModel()->Position()))
            balls.push_back(front);
    // A ball counts only if some open cell takes it right now, so HasAny doesn't offer the hook
    // for balls with nowhere to go.
    std::erase_if(balls, [&](const BallView* ball) {
        return ball->IsCoveredByCrate() || FindTakers(board, SlotFor(*ball)).empty();
    });
    return balls;
}

std::optional<BoosterTargets::HookedBall> BoosterTargets::HookBall(LevelSpawner& board, glm::vec2 tap) {
    const auto source = FindTappedBall(board, tap);
    if (!source) return std::nullopt;
    const auto takers = FindTakers(board, SlotFor(*source->ball));
    // Checked before Fetch, so a tap on a ball that no piece can take leaves the queue and its
    // views untouched.
    if (takers.empty()) return std::nullopt;
    const Taker taker = Random::Get().Pick(takers);
    const Cell from = CellOf(board, *source);
    BallView* const ball = Fetch(*source);
    if (!ball) return std::nullopt;
    HookedBall hooked{BallInFlight::Take(*ball, *taker.piece, taker.segment, taker.local)};
    if (source->dispenser)
        hooked.takeOut = [&board, queue = source->dispenser->GetModel()] { PopFront(board, *queue); };
    hooked.flight->Count(board, from);
    return hooked;
}

void BoosterTargets::ShrinkPiece(LevelSpawner& board, PieceCell target) {
    const auto piece = target.piece->GetModel();
    // The old position and footprint are copied before the piece shrinks, since the occupancy
    // update needs them to free the cells it has lost.
    const Cell position = piece->Position();
    const std::vector<Cell> footprint = piece->Footprint();
    std::vector<glm::vec2> lost;
    for (const Cell local : footprint)
        if (local != target.local) lost.push_back(target.piece->CellPosition(local));
    PieceEffects::PlayShattering(*target.piece->Object().Parent(), lost, target.piece->Skin(),
                                 ColorUtilities::GetElementTones(piece->Color()));
    // The remaining cell stays where it was on the board: a piece at (4, 2) hit at local (1, 0)
    // ends up at (5, 2).
    piece->ShrinkTo1x1(position + target.local);
    board.GetLevelModel()->RefreshPieceOccupancy(*piece, position, footprint);
    // The view may have lost its model during the update, and then there is nothing to rebuild.
    if (target.piece->GetModel()) target.piece->Rebuild();
}
