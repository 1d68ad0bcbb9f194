#include "core-play/board/LayerConfig.h"

#include "core-play/model/PieceModel.h"

Layer LayerConfig::GetPieceLayer(const PieceModel& piece, int segmentIndex) {
    if (piece.IsObstacle()) return PieceObstacle;
    const auto takesTheSame = [&](int other) {
        return piece.GetActiveColor(other) == piece.GetActiveColor(segmentIndex) &&
               piece.Segments()[other]->hasStars == piece.Segments()[segmentIndex]->hasStars;
    };
    int first = 0;
    while (first < segmentIndex && !takesTheSame(first)) ++first;
    return first < int(PieceLayers.size()) ? PieceLayers[first] : PieceObstacle;
}

Layer LayerConfig::GetBallPassLayer(int dragSlot) {
    const bool isSlot = dragSlot >= 0 && dragSlot < int(BallPassLayers.size());
    return isSlot ? BallPassLayers[dragSlot] : BallBlocked;
}
