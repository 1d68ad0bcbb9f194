#pragma once

#include "boosters/BoosterType.h"
#include "core-play/model/Cell.h"

#include <glm/vec2.hpp>

#include <memory>
#include <optional>
#include <vector>

class BallInFlight;
class BallView;
class LevelSpawner;
class PieceModel;
class PieceView;

// What boosters find on the board, and what they take from it. All places are in the world.
namespace BoosterTargets {

// Magnet and hook fill what is free to be filled; the blaster takes all that moves freely, covered or not.
bool TakesBalls(const PieceModel& piece);
bool CanBeShrunk(const PieceModel& piece);
// Whether a booster would find something to do.
bool HasAny(const LevelSpawner& board, BoosterType type);

struct PieceCell {
    PieceView* piece;
    Cell local;
};
// The cell whose middle is nearest to a tap, not much further away than its edge. What lies under a closed
// crate can't be hit.
std::optional<PieceCell> FindCell(const LevelSpawner& board, glm::vec2 tap,
                                  bool (*isSought)(const PieceModel&));

using Balls = std::vector<std::shared_ptr<BallInFlight>>;

// All balls of the tapped colour that the piece needs, in the order in which they fly. They count already.
Balls PullBalls(LevelSpawner& board, PieceCell target);

// Those that a piece can take now.
std::vector<BallView*> FindHookableBalls(const LevelSpawner& board);

// The ball at the tap, once a piece that needs it has taken it; which one is up to chance. Null when there is
// no ball, or nobody needs it: then nothing has changed.
std::shared_ptr<BallInFlight> HookBall(LevelSpawner& board, glm::vec2 tap);

// Leaves only this cell of the piece.
void Shrink(LevelSpawner& board, PieceCell target);

}  // namespace BoosterTargets
