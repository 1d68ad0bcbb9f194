#pragma once

#include "core-play/BoardRun.h"
#include "core-play/model/DispenserModel.h"
#include "tools/level-check/Solver.h"

#include <algorithm>

// Whether a dispenser has a ball for the piece where it stands.
inline bool IsServed(const BoardRun& run, const PieceModel& piece) {
    const auto slots = piece.CollectActiveAbsorbSlots();
    return std::ranges::any_of(piece.Footprint(), [&](Cell local) {
        const auto dispenser = run.board->GetLevelModel()->TryGetDispenserAtCell(piece.Position() + local);
        const auto ball = dispenser ? dispenser->TryPeek() : std::nullopt;
        return ball && std::ranges::find(slots, SlotFor(*ball)) != slots.end();
    });
}

// Drags a piece along its path. Waits for keys that fly to it, for balls from a dispenser, and for a crate
// that is about to open. Returns false if the piece doesn't follow.
inline bool Follow(BoardRun& run, const Drag& drag) {
    const auto piece = run.Piece(drag.pieceId);
    if (!piece || !run.stage.RunUntil([&] { return !piece->IsLocked(); }, 5)) return false;
    const glm::vec2 grip(piece->Footprint().front());
    run.Press(grip + glm::vec2(piece->Position()));
    bool hasArrived = true;
    for (const Cell at : drag.path) {
        run.MoveTo(grip + glm::vec2(at), 5);
        hasArrived = run.stage.RunUntil(
            [&] { return piece->IsComplete() || (piece->Position() == at && !IsServed(run, *piece)); }, 5);
        if (!hasArrived) break;
    }
    run.stage.Release();
    run.stage.Run(0.2);
    return hasArrived;
}
