#pragma once

#include "core-play/model/LevelData.h"

#include <memory>
#include <span>

class BallView;
class LevelModel;
class PieceView;

// What a swallowed ball brings beside its colour: a key for locks, a hand that strikes a crate.
namespace SpecialCollectableFlightHelper {

// Flies key and hand from the ball to where they belong and applies them there; what has no visible target,
// or no ball to fly from, is applied at once. `from` is the ball's cell.
void ApplyKeyAndHammerWithOptionalFlight(BallView* ball, const std::shared_ptr<LevelModel>& level,
                                         std::span<PieceView* const> activePieces, const BallKeyConfig& key,
                                         Cell from, bool hasHandIfNoBall = false);

}  // namespace SpecialCollectableFlightHelper
