#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/scene/Layer.h"

#include <array>

class Physics;
class PieceModel;

// Which physics layer the things of a board lie on. While a piece is dragged, each of its first three
// segments has a layer that passes over the balls it takes and the gates it may stand on; all else stops it.
namespace LayerConfig {

inline constexpr std::array PieceLayers = {Layer(1), Layer(2), Layer(3)};
inline constexpr std::array BallPassLayers = {Layer(4), Layer(5), Layer(6)};
inline constexpr Layer PieceObstacle = Layer(7);  // every resting piece
inline constexpr Layer Obstacle = Layer(8);       // walls, dispensers, closed gates
inline constexpr Layer BallBlocked = Obstacle;    // every ball that isn't wanted

// Where a finger finds pieces.
inline constexpr LayerMask PiecePhysicsHitLayerMask =
    PieceLayers[0] | PieceLayers[1] | PieceLayers[2] | PieceObstacle;

// Tells physics who may pass whom. Once, before anything moves.
void LetPiecesPass(Physics& physics);

// Of a segment of the dragged piece. Two segments that take the same balls share the first one's layer, so
// that both pass over them.
Layer GetPieceLayer(const PieceModel& piece, int segmentIndex);
Layer GetBallPassLayer(int dragSlot);
// Of a gate while this piece is dragged: every segment of the gate's colour passes.
Layer GetGateLayer(const PieceModel& piece, ElementColor gate);

}  // namespace LayerConfig
