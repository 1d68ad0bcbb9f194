#pragma once

#include "core-play/model/Cell.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <vector>

class EmptyCellView;
class LevelSpawner;
class PieceModel;

// What the board does for the piece that is being dragged: balls and gates that it may pass let it through,
// the balls that it wants swell, the floor sinks where it would land, and dispensers notice it.
class DragSurroundings {
public:
    DragSurroundings(LevelSpawner& board, std::shared_ptr<const PieceModel> piece);

    // To be called when the piece has another shape or takes other balls, too.
    void Open();
    // Only lets the piece onto the coloured floor that it may enter.
    void OpenGates();
    // `anchor` is where the piece would land.
    void Follow(Cell anchor);
    // Makes all as it was before.
    void Restore();

private:
    void PressFloor(Cell anchor);
    void ReleaseFloor();
    void MarkDispensers(Cell anchor);

    LevelSpawner& _board;
    std::shared_ptr<const PieceModel> _piece;
    std::vector<Ref<EmptyCellView>> _pressedFloor;
};
