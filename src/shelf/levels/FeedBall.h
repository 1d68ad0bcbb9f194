#pragma once

#include "core-play/model/PieceModel.h"

// Adds a ball to a piece without an animation. Returns false if no segment takes this colour now.
inline bool FeedBall(PieceModel& piece, ElementColor color) {
    for (int i = 0; i < int(piece.Segments().size()); ++i) {
        const auto slot = piece.GetAbsorbSlot(i);
        if (slot && slot->color == color) return piece.AddConsumedAtSegment(i);
    }
    return false;
}
