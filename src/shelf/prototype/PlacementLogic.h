#pragma once

#include "shelf/prototype/GameState.h"

#include <functional>

// How pieces of the prototype move: a cell at a time, swallowing the balls of their colour. A full piece
// snaps onto the last ball that it took, collapses after a while, and when all are gone the level is won.
namespace Brindlemoor::Game::PlacementLogic {

enum class PlaceResult { Ok, Wall, OtherPiece, BallBlock };

PlaceResult CanPlaceReason(const GameState& state, int pieceIndex, Cell newOrigin);
// How far the piece would get: sideways first.
Cell CalcPreview(const GameState& state, int pieceIndex, Cell target);
void MoveStepByStep(GameState& state, int pieceIndex, Cell target,
                    const std::function<void(int pieceIndex, Cell position)>& onPieceMoved = {});
// How many balls the piece takes where it stands.
int TryAbsorb(GameState& state, int pieceIndex);
void UpdateCollapse(GameState& state, double collapseDuration);
void CheckWin(GameState& state);
// The topmost piece that covers a cell, or -1.
int PieceAtGrid(const GameState& state, Cell cell);

}  // namespace Brindlemoor::Game::PlacementLogic
