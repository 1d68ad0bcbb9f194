/*
 * Applies the movement rules to a GameState, which holds all the data; the functions here keep
 * none. MoveStepByStep walks a piece towards its target: it checks each step with CanPlaceReason,
 * stores it and lets TryAbsorb take the balls there. A piece with enough balls gets a collapse
 * start time and is then refused further moves through FindMovable. UpdateCollapse has to be
 * called repeatedly to turn such pieces dead, after which CheckWin can report the win.
 */
#include "shelf/prototype/PlacementLogic.h"

#include "engine/core/Clock.h"
#include "shelf/prototype/GridSteps.h"

#include <algorithm>

namespace Brindlemoor::Game::PlacementLogic {

using PieceRuntime = GameState::PieceRuntime;

// Null if the piece doesn't exist, is dead or is collapsing.
static const PieceRuntime* FindMovable(const GameState& state, int index) {
    if (index < 0 || index >= int(state.Pieces().size())) return nullptr;
    const PieceRuntime& piece = state.Pieces()[std::size_t(index)];
    return piece.dead || piece.collapsing > 0 ? nullptr : &piece;
}

PlaceResult CanPlaceReason(const GameState& state, int pieceIndex, Cell newOrigin) {
    const PieceRuntime* piece = FindMovable(state, pieceIndex);
    if (!piece) return PlaceResult::Wall;

    bool isBallInTheWay = false;
    for (const Cell part : piece->footprint) {
        const Cell cell = newOrigin + part;
        if (!IsOnGrid(cell, state) || state.HasObstacleAt(cell)) return PlaceResult::Wall;
        // Dead pieces leave their cells free, while collapsing ones still block them.
        for (const PieceRuntime& other : state.Pieces())
            if (&other != piece && !other.dead && Covers(other, cell)) return PlaceResult::OtherPiece;
        isBallInTheWay |= std::ranges::any_of(state.Balls(), [&](const auto& ball) {
            return ball.alive && ball.position == cell && ball.color != piece->color;
        });
    }
    return isBallInTheWay ? PlaceResult::BallBlock : PlaceResult::Ok;
}

Cell CalcPreview(const GameState& state, int pieceIndex, Cell target) {
    // An unknown piece gives the cell (0,0). A dead or collapsing one fails every step and so
    // keeps its position.
    if (pieceIndex < 0 || pieceIndex >= int(state.Pieces().size())) return Cell(0);
    return StepTowards(state.Pieces()[std::size_t(pieceIndex)].position, target,
                       [&](Cell next) { return CanPlaceReason(state, pieceIndex, next) == PlaceResult::Ok; });
}

void MoveStepByStep(GameState& state, int pieceIndex, Cell target,
                    const std::function<void(int, Cell)>& onPieceMoved) {
    const PieceRuntime* piece = FindMovable(state, pieceIndex);
    if (!piece) return;
    bool hasMoved = false;
    // The result isn't needed, as each accepted step is already stored in the state. Once
    // TryAbsorb has set a start time above 0, CanPlaceReason answers Wall, which ends the walk on
    // both axes.
    StepTowards(piece->position, target, [&](Cell next) {
        if (CanPlaceReason(state, pieceIndex, next) != PlaceResult::Ok) return false;
        state.SetPiecePosition(pieceIndex, next);
        hasMoved = true;
        TryAbsorb(state, pieceIndex);  // a full piece snaps to its ball and stops
        if (onPieceMoved) onPieceMoved(pieceIndex, piece->position);
        return true;
    });
    if (!hasMoved) return;
    // One call counts as one move, however many cells the piece passed.
    state.AddMove();
    CheckWin(state);
}

// Moves the piece so that its nearest part lies on the ball.
static void SnapPieceToBall(GameState& state, int pieceIndex, Cell ball) {
    const PieceRuntime& piece = state.Pieces()[std::size_t(pieceIndex)];
    const auto distance = [&](Cell part) {
        const Cell away = glm::abs(piece.position + part - ball);
        return away.x + away.y;
    };
    // Nearest by the sum of horizontal and vertical distance. A piece at (2,3) whose part (1,0)
    // lies on a ball at (3,3) has the distance 0 and keeps its origin: (3,3) - (1,0) = (2,3).
    const auto nearest = std::ranges::min_element(piece.footprint, {}, distance);
    if (nearest != piece.footprint.end()) state.SetPiecePosition(pieceIndex, ball - *nearest);
}

int TryAbsorb(GameState& state, int pieceIndex) {
    const PieceRuntime* piece = FindMovable(state, pieceIndex);
    if (!piece) return 0;
    int count = 0;
    Cell last{0};
    for (int i = 0; i < int(state.Balls().size()); ++i) {
        const auto& ball = state.Balls()[std::size_t(i)];
        if (!ball.alive || ball.color != piece->color || !Covers(*piece, ball.position)) continue;
        state.SetBallAlive(i, false);
        last = ball.position;
        ++count;
    }
    if (count == 0) return 0;
    // `piece` points into the state, so the next check sees the new total: 1 collected and 2 found
    // make 3, enough for a piece that needs 3.
    state.SetPieceCollected(pieceIndex, piece->collected + count);
    if (piece->collected >= piece->ballsRequired) {
        state.SetPieceCollapsing(pieceIndex, Clock::Get().RealTime());
        SnapPieceToBall(state, pieceIndex, last);
    }
    return count;
}

void UpdateCollapse(GameState& state, double collapseDuration) {
    const double now = Clock::Get().RealTime();
    for (int i = 0; i < int(state.Pieces().size()); ++i) {
        const double start = state.Pieces()[std::size_t(i)].collapsing;
        // With a start at 10 and a duration of 0.5, the piece stays at 10.4 and is dead from 10.5
        // on.
        if (start <= 0 || now - start < collapseDuration) continue;
        state.SetPieceDead(i, true);
        state.SetPieceCollapsing(i, 0);
        CheckWin(state);
    }
}

void CheckWin(GameState& state) {
    if (std::ranges::all_of(state.Pieces(), &PieceRuntime::dead)) state.SetWon();
}

int PieceAtGrid(const GameState& state, Cell cell) {
    const auto& pieces = state.Pieces();
    // Backwards, because the piece with the highest index counts as topmost. A collapsing piece
    // can still be found.
    for (int i = int(pieces.size()) - 1; i >= 0; --i)
        if (const auto& piece = pieces[std::size_t(i)]; !piece.dead && Covers(piece, cell)) return i;
    return -1;
}

}  // namespace Brindlemoor::Game::PlacementLogic
