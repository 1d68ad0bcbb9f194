#pragma once

#include "core-play/model/Cell.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <vector>

class EmptyCellView;
class LevelSpawner;
class PieceModel;

// The board's reactions to the dragged piece: balls and gates that it may pass let it through, matching balls
// grow, the floor sinks where it would land, and dispensers lean their balls out.
class DragSurroundings {
public:
    DragSurroundings(LevelSpawner& board, std::shared_ptr<const PieceModel> piece);

    // To be called again whenever the piece's shape or colours change.
    void Open();
    // Only lets the piece onto the coloured floor that it may enter.
    void OpenGates();
    // `anchor` is where the piece would land.
    void Follow(Cell anchor);
    // Reverts all reactions.
    void Restore();

private:
    void PressFloor(Cell anchor);
    void ReleaseFloor();
    void MarkDispensers(Cell anchor);

    LevelSpawner& _board;
    std::shared_ptr<const PieceModel> _piece;
    std::vector<Ref<EmptyCellView>> _pressedFloor;
};
