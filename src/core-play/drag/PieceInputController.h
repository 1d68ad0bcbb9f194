#pragma once

#include "core-play/drag/BallFall.h"
#include "core-play/level/BoardContext.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "framework/records/Record.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class BallView;
class DispenserView;
class EmptyCellView;
class LevelModel;
class LevelSpawner;
class PieceCellView;
class PieceModel;
class PieceMotor2D;
class PieceView;
struct Touch;

// How forgiving touches are that miss a piece; the remote value "piece_input_config".
struct PieceInputConfig {
    std::string experiment = "default";
    bool advancedMovementEnabled = false;
    float dragMultiplier = 0;         // how far a piece moves that was grabbed from the edge of the range
    float dragDistanceThreshold = 0;  // the range, in cells

    RECORD(PieceInputConfig, (experiment), (advancedMovementEnabled, "advanced_movement_enabled"),
           (dragMultiplier, "drag_multiplier"), (dragDistanceThreshold, "drag_distance_threshold"))
};

// Turns a finger into the drag of its piece: the piece follows, swallows the balls that it passes and shows
// where it would land. One sits on every piece; at most one drags.
class PieceInputController final : public Component {
public:
    // Exactly one of each for every drag, also when the piece is full at its first or last ball.
    Event<PieceView&> OnDragBegan;
    Event<PieceView&> OnDragEnded;

    // The spawner hands over the board once the piece's view is set up.
    void Initialize(LevelSpawner& board);

    void EnableInput() { _inputEnabled = true; }
    // Lays down a piece that is being dragged.
    void DisableInput();
    void CancelActiveDragIfAny();

    bool IsDragging() const { return _isDragging; }
    // The anchor cell that the dragged piece is nearest to.
    Cell CurrentCell() const { return _currentCell; }

    // To be called when the piece has changed its shape or colours: balls, floor and dispensers follow.
    void RefreshDrag();

    // Takes the ball that a dispenser has released towards this piece, if it fits.
    bool AbsorbFromDispenser(DispenserView& dispenser, const CatConfig& ball);

    void Inject(Resolver& services) override;
    void OnUpdate() override;
    void OnPhysicsStep(float seconds) override;
    void OnDestroy() override;

private:
    bool _inputEnabled = true;
    bool _isDragging = false;
    Cell _currentCell{0, 0};
};
