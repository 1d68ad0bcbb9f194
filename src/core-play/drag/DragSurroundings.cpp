/*
 * Derives the board's look and collision layers from the dragged piece's current model. Open
 * depends on what the piece takes and Follow on where it would land, so a change of the piece
 * needs both, while a move needs just Follow. The pressed tiles are remembered between calls, so
 * that Follow and Restore can raise them again.
 */
#include "core-play/drag/DragSurroundings.h"

#include "board-views/BallLayerController.h"
#include "board-views/DispenserView.h"
#include "board-views/EmptyCellView.h"
#include "core-play/board/LayerConfig.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

constexpr float BallHighlightFactor = 1.1f;
constexpr float BallHighlightSeconds = 0.2f;

DragSurroundings::DragSurroundings(LevelSpawner& board, std::shared_ptr<const PieceModel> piece)
    : _board(board), _piece(std::move(piece)) {}

void DragSurroundings::Open() {
    auto& balls = BallLayerController::Get();
    balls.AssignLayersForDrag(*_piece);
    // Clears the highlights of an earlier call first, as balls that matched then may not match
    // now.
    balls.ResetAllHighlights(BallHighlightSeconds);
    balls.HighlightMatchingBalls(_piece->CollectActiveAbsorbSlots(), BallHighlightFactor,
                                 BallHighlightSeconds);
    OpenGates();
}

void DragSurroundings::Follow(Cell anchor) {
    PressFloor(anchor);
    MarkDispensers(anchor);
}

void DragSurroundings::Restore() {
    for (const auto& [cell, color] : _board.GetLevelModel()->ColoredObstacleCells())
        if (EmptyCellView* gate = _board.GetEmptyCellView(cell)) gate->Object().SetLayer(Layer::Default);
    for (DispenserView* dispenser : _board.ActiveDispensers()) dispenser->SetFrontOccupied(false, {});
    ReleaseFloor();
    BallLayerController::Get().ResetLayers();
    BallLayerController::Get().ResetAllHighlights(BallHighlightSeconds);
}

void DragSurroundings::OpenGates() {
    for (const auto& [cell, color] : _board.GetLevelModel()->ColoredObstacleCells())
        if (EmptyCellView* gate = _board.GetEmptyCellView(cell))
            gate->Object().SetLayer(LayerConfig::GetGateLayer(*_piece, color));
}

void DragSurroundings::PressFloor(Cell anchor) {
    std::vector<Ref<EmptyCellView>> pressed;
    for (const Cell local : _piece->Footprint())
        if (EmptyCellView* tile = _board.GetEmptyCellView(anchor + local)) pressed.emplace_back(tile);

    // Takes the tiles that stay covered out of the old list, so ReleaseFloor raises only those
    // left behind. When a piece on tiles 3 and 4 moves to 4 and 5, tile 3 is raised and 4 stays
    // down.
    std::erase_if(_pressedFloor,
                  [&](const auto& tile) { return std::ranges::find(pressed, tile) != pressed.end(); });
    ReleaseFloor();

    const auto colors = _piece->GetActiveColors();
    for (const auto& tile : pressed) {
        // A tile with a constraint colour gets no display colour, and neither does a tile under a
        // piece without active colours.
        const bool showsColor = !colors.empty() && !tile->HasConstraintColor();
        tile->SetDisplayColor(showsColor ? std::optional(colors.front()) : std::nullopt);
        tile->SetPressed(true);
    }
    _pressedFloor = std::move(pressed);
}

void DragSurroundings::ReleaseFloor() {
    for (const auto& tile : _pressedFloor) {
        if (!tile) continue;
        tile->SetDisplayColor(std::nullopt);
        tile->SetPressed(false);
    }
    _pressedFloor.clear();
}

void DragSurroundings::MarkDispensers(Cell anchor) {
    const LevelModel& level = *_board.GetLevelModel();
    const auto colors = _piece->GetActiveColors();
    const auto slots = _piece->CollectActiveAbsorbSlots();
    for (DispenserView* dispenser : _board.ActiveDispensers()) {
        // A dispenser reacts when its next ball fits a slot and some cell of the piece would lie
        // on a cell that the level assigns to it.
        const auto ball = dispenser->GetModel()->TryPeek();
        const bool isWanted = ball && std::ranges::find(slots, SlotFor(*ball)) != slots.end();
        const bool isServing =
            isWanted && std::ranges::any_of(_piece->Footprint(), [&](Cell local) {
                return level.TryGetDispenserAtCell(anchor + local) == dispenser->GetModel();
            });
        // Set for the others too, which takes back the reaction of a dispenser that the piece has
        // left.
        dispenser->SetFrontOccupied(isServing, colors);
    }
}
