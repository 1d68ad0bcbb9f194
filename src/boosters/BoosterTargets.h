#pragma once

#include "boosters/BoosterType.h"
#include "core-play/model/Cell.h"

#include <glm/vec2.hpp>

#include <functional>
#include <memory>
#include <optional>
#include <vector>

class BallInFlight;
class BallView;
class LevelSpawner;
class PieceModel;
class PieceView;

// The targets of boosters, and what boosters do to them. All places are in the world.
namespace BoosterTargets {

// Magnet and hook need pieces without locks and covers. The blaster also takes covered ones, but only pieces
// of several cells that aren't connected or limited to one axis.
bool TakesBalls(const PieceModel& piece);
bool IsValidBlasterTarget(const PieceModel& piece);
// Whether the booster has any target.
bool HasAny(const LevelSpawner& board, BoosterType type);

struct PieceCell {
    PieceView* piece;
    Cell local;
};
// The cell whose middle is nearest to a tap and within reach. Cells under closed crates can't be hit.
std::optional<PieceCell> FindNearestPieceCell(const LevelSpawner& board, glm::vec2 tap,
                                              bool (*isSought)(const PieceModel&));

using Balls = std::vector<std::shared_ptr<BallInFlight>>;

// Takes all balls of the tapped colour that the piece needs, and returns them in the order of their flights.
// They are counted in the piece at once.
Balls PullBalls(LevelSpawner& board, PieceCell target);

// The balls that some piece can take now.
std::vector<BallView*> FindHookableBalls(const LevelSpawner& board);

struct HookedBall {
    std::shared_ptr<BallInFlight> flight;
    // Takes the ball out of its dispenser's queue, where it stays until then. Empty for balls on the floor.
    std::function<void()> takeOut{};
};
// Gives the tapped ball to a random piece that needs it. Returns nothing and changes nothing when there is no
// such ball or no such piece.
std::optional<HookedBall> HookBall(LevelSpawner& board, glm::vec2 tap);

// Shrinks the piece to this cell.
void ShrinkPiece(LevelSpawner& board, PieceCell target);

}  // namespace BoosterTargets
