/*
 * Finds balls for a piece and starts their flights. Balls on the floor are searched for around the
 * piece's cells, while a dispenser's ball goes to the cell that the level chooses; both ways end
 * in Absorb. That call changes the model at once, so what was read from the piece before it may be
 * out of date afterwards.
 */
#include "core-play/drag/PieceAbsorption.h"

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "board-views/DispenserView.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/board/LayerConfig.h"
#include "core-play/board/PieceMotor2D.h"
#include "core-play/drag/BallInFlight.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/DispenseGate.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/LevelModel.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

static glm::vec2 PositionOf(const Component& view) {
    return glm::vec2(view.Object().WorldPosition());
}

void PieceAbsorption::TryAbsorbBalls() {
    const auto piece = _view.GetModel();
    if (!piece) return;
    const BoardContext& board = _board.GetBoardContext();
    // Every ball can change what the piece takes, remove a segment or close the piece.
    for (int i = 0; i < int(piece->Segments().size());) {
        const auto segment = piece->Segments()[i];
        for (const Cell local : segment->locals) {
            // Stops as soon as a ball has removed this segment or made the view give up the piece.
            if (piece->GetSegmentIndex(*segment) != i || _view.GetModel() != piece) break;
            const auto slot = piece->GetAbsorbSlot(i);
            if (!slot) break;
            // If segments 0 and 2 take the same slot, its balls are on the layer for 0, so segment
            // 2 searches there too. The loop ends at i at the latest.
            int first = 0;  // balls are on the layer of the first segment that takes them
            while (piece->GetAbsorbSlot(first) != slot) ++first;
            BallView* ball = BallLayerController::Get().FindAbsorbableNear(
                _view.Motor().GetCellAnchor(local), board.CellSize() / 2, *slot,
                LayerConfig::GetBallPassLayer(first));
            if (ball) Absorb({i, local}, *ball, board.WorldToCell(PositionOf(*ball)));
        }
        if (_view.GetModel() != piece) return;
        // If this segment was removed, the next one has taken its index.
        if (piece->GetSegmentIndex(*segment) == i) ++i;
    }
}

void PieceAbsorption::Serve(LevelSpawner& board, const PieceModel& piece, DispenserModel& dispenser,
                            const BallConfig& ball) {
    const auto dispensers = board.ActiveDispensers();
    const auto pieces = board.ActivePieces();
    const auto from = std::ranges::find_if(
        dispensers, [&](const DispenserView* view) { return view->GetModel().get() == &dispenser; });
    const auto to =
        std::ranges::find_if(pieces, [&](const PieceView* view) { return view->GetModel().get() == &piece; });
    // The ball leaves the dispenser's model only after the piece has taken it. If a view is
    // missing or the ball isn't taken, the level's gate, if there is one, is told to dispense.
    if (from != dispensers.end() && to != pieces.end() &&
        PieceAbsorption(board, **to).AbsorbFromDispenser(**from, ball))
        dispenser.TryPop();
    else if (const auto gate = board.GetLevelModel()->DispenseGate())
        gate->ForceBeginPowerUpDispense(dispenser);
}

bool PieceAbsorption::AbsorbFromDispenser(DispenserView& dispenser, const BallConfig& config) {
    const auto piece = _view.GetModel();
    if (!piece) return false;
    const auto local = _board.GetLevelModel()->FindTaker(*piece, *dispenser.GetModel(), config);
    if (!local) return false;
    BallView* ball = dispenser.TryDetachViewForBall(config);
    if (!ball) return false;
    // Relies on the cell from FindTaker belonging to a segment, as the index isn't checked.
    Absorb({*piece->TryGetSegmentIndexAtLocal(*local), *local}, *ball, dispenser.GetModel()->Position());
    return true;
}

void PieceAbsorption::Absorb(Taker taker, BallView& ball, Cell from) {
    const auto flight = BallInFlight::Take(ball, _view, taker.segment, taker.local);
    // Comes before Count, which may fill the piece and remove the segment that the flight aims at.
    flight->Land();
    flight->Count(_board, from);
}
