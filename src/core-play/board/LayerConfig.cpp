/*
 * Gives segments, balls and gates their physics layers, so that collisions decide what a dragged
 * piece passes. A gate's layer encodes the slots of the segments that may pass it. LetPiecesPass
 * has to allow the same pairs that the getters hand out.
 */
#include "core-play/board/LayerConfig.h"

#include "core-play/model/PieceModel.h"
#include "engine/physics/Physics.h"

#include <algorithm>

// One gate layer for each combination of segments that may pass; bit 0 stands for the first segment.
constexpr unsigned FirstGateLayer = 9, GateChoices = 8;

static Layer GateLayer(unsigned passing) {
    // Segments 0 and 2 give the bits 101, which is 5, and so Layer(14).
    return passing == 0 ? LayerConfig::Obstacle : Layer(FirstGateLayer + passing);
}

void LayerConfig::LetPiecesPass(Physics& physics) {
    for (unsigned slot = 0; slot < PieceLayers.size(); ++slot) {
        physics.LetPass(PieceLayers[slot], BallPassLayers[slot]);
        // Starts at 1, because 0 stands for Obstacle, which has to block every segment.
        for (unsigned passing = 1; passing < GateChoices; ++passing)
            if (passing >> slot & 1) physics.LetPass(PieceLayers[slot], GateLayer(passing));
    }
}

Layer LayerConfig::GetPieceLayer(const PieceModel& piece, int segmentIndex) {
    if (piece.IsObstacle()) return PieceObstacle;
    const auto takesTheSame = [&](int other) {
        return piece.GetActiveColor(other) == piece.GetActiveColor(segmentIndex) &&
               piece.Segments()[other]->hasStars == piece.Segments()[segmentIndex]->hasStars;
    };
    // Stops at the segment itself at the latest. Red, blue, red without stars get the slots 0, 1,
    // 0.
    int first = 0;
    while (first < segmentIndex && !takesTheSame(first)) ++first;
    return first < int(PieceLayers.size()) ? PieceLayers[first] : PieceObstacle;
}

Layer LayerConfig::GetBallPassLayer(int dragSlot) {
    const bool isSlot = dragSlot >= 0 && dragSlot < int(BallPassLayers.size());
    return isSlot ? BallPassLayers[dragSlot] : BallBlocked;
}

Layer LayerConfig::GetGateLayer(const PieceModel& piece, ElementColor gate) {
    unsigned passing = 0;
    for (int i = 0; i < int(piece.Segments().size()); ++i) {
        if (piece.GetActiveColor(i) != gate) continue;
        const auto slot = std::ranges::find(PieceLayers, GetPieceLayer(piece, i));
        // Segments without a slot have the layer PieceObstacle and add no bit.
        if (slot != PieceLayers.end()) passing |= 1u << (slot - PieceLayers.begin());
    }
    return GateLayer(passing);
}
