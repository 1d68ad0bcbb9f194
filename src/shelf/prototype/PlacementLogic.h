#pragma once

#include "shelf/prototype/GameState.h"

#include <functional>

// Movement rules of the prototype: pieces move cell by cell and absorb the balls of their colour. A full
// piece snaps to its last ball and collapses after a while; the level is won when all pieces are gone.
namespace Brindlemoor::Game::PlacementLogic {

enum class PlaceResult { Ok, Wall, OtherPiece, BallBlock };

PlaceResult CanPlaceReason(const GameState& state, int pieceIndex, Cell newOrigin);
// Where the piece would stop on its way to `target`, moving horizontally first.
Cell CalcPreview(const GameState& state, int pieceIndex, Cell target);
void MoveStepByStep(GameState& state, int pieceIndex, Cell target,
                    const std::function<void(int pieceIndex, Cell position)>& onPieceMoved = {});
// Absorbs the balls below the piece and returns their number.
int TryAbsorb(GameState& state, int pieceIndex);
void UpdateCollapse(GameState& state, double collapseDuration);
void CheckWin(GameState& state);
// The topmost piece that covers a cell, or -1.
int PieceAtGrid(const GameState& state, Cell cell);

}  // namespace Brindlemoor::Game::PlacementLogic
