#pragma once

#include "core-play/model/LevelData.h"

#include <memory>
#include <span>

class BallView;
class LevelModel;
class PieceView;

// Handles what a taken ball carries: a key for locks, a hand that strikes a crate.
namespace SpecialCollectableFlightHelper {

// Flies key and hand from the ball to their targets and applies them on arrival. Without a visible target or
// a ball they are applied at once. `from` is the ball's cell.
void ApplyKeyAndHammerWithOptionalFlight(BallView* ball, const std::shared_ptr<LevelModel>& level,
                                         std::span<PieceView* const> activePieces, const BallKeyConfig& key,
                                         Cell from, bool hasHandIfNoBall = false);

}  // namespace SpecialCollectableFlightHelper
