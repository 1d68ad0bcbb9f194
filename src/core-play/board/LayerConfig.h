#pragma once

#include "engine/scene/Layer.h"

#include <array>

class PieceModel;

// Which physics layer the things of a board lie on. While a piece is dragged, each of its first three
// segments has a layer that passes over the balls it takes; all else stops it.
namespace LayerConfig {

inline constexpr std::array PieceLayers = {Layer::Piece_00, Layer::Piece_01, Layer::Piece_02};
inline constexpr std::array BallPassLayers = {Layer::Cat_00, Layer::Cat_01, Layer::Cat_02};
inline constexpr Layer PieceObstacle = Layer::PieceObstacle;  // every resting piece
inline constexpr Layer BallBlocked = Layer::Obstacle;         // every ball that isn't wanted
inline constexpr Layer Obstacle = Layer::Obstacle;            // walls, dispensers, coloured obstacles

// Where a finger finds pieces.
inline constexpr LayerMask PiecePhysicsHitLayerMask =
    Layer::Piece_00 | Layer::Piece_01 | Layer::Piece_02 | Layer::PieceObstacle;

// Of a segment of the dragged piece. Two segments that take the same balls share the first one's layer, so
// that both pass over them.
Layer GetPieceLayer(const PieceModel& piece, int segmentIndex);
Layer GetBallPassLayer(int dragSlot);

}  // namespace LayerConfig
