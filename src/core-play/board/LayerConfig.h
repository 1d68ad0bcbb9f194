#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/scene/Layer.h"

#include <array>

class Physics;
class PieceModel;

// The physics layers of the board. While a piece is dragged, each of its first three segments has a layer
// that passes through the balls it takes and the gates of its colour; everything else blocks it.
namespace LayerConfig {

inline constexpr std::array PieceLayers = {Layer(1), Layer(2), Layer(3)};
inline constexpr std::array BallPassLayers = {Layer(4), Layer(5), Layer(6)};
inline constexpr Layer PieceObstacle = Layer(7);  // every resting piece
inline constexpr Layer Obstacle = Layer(8);       // walls, dispensers, closed gates
inline constexpr Layer BallBlocked = Obstacle;    // every ball that the dragged piece doesn't take

// The layers on which touches look for pieces.
inline constexpr LayerMask PiecePhysicsHitLayerMask =
    PieceLayers[0] | PieceLayers[1] | PieceLayers[2] | PieceObstacle;

// Sets up which layers pass through each other. To be called before anything moves.
void LetPiecesPass(Physics& physics);

// The layer of a segment of the dragged piece. Segments that take the same balls share the first one's layer,
// so that all of them pass through.
Layer GetPieceLayer(const PieceModel& piece, int segmentIndex);
Layer GetBallPassLayer(int dragSlot);
// The layer of a gate while this piece is dragged; every segment of the gate's colour passes.
Layer GetGateLayer(const PieceModel& piece, ElementColor gate);

}  // namespace LayerConfig
