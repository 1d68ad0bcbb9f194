#pragma once

#include "core-play/level/BoardContext.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

#include <memory>
#include <optional>
#include <vector>

class PieceInputController;
class PieceModel;
class PieceMotor2D;
class PieceSegmentView;
enum class SortingLayer : std::uint8_t;

// One piece on the board, from its first picture to its end. Its object stands at the middle of the piece's
// cells and is moved by the motor beside it; the view follows the model by itself.
class PieceView final : public Component {
public:
    // To be called once.
    void Setup(std::shared_ptr<PieceModel> piece, const BoardContext& board, float movementSpeed);
    // After the model has been given another shape.
    void Rebuild();
    // What lies under closed crates isn't seen.
    void ApplyCrateOcclusion(const CellSet& crateCells);

    // Empty once the piece has left the board; its id and whether it was complete can still be asked.
    const std::shared_ptr<PieceModel>& GetModel() const { return _model; }
    int Id() const;
    bool IsComplete() const;
    PieceMotor2D& Motor() const;
    PieceInputController& Input() const;

    // In the hand it is lifted, over everything else on the board.
    void SetHeld(bool isHeld);
    void SetSortingLayer(SortingLayer layer);

    // Where keys fly to; nothing without a closed lock.
    std::optional<glm::vec2> KeyLockPosition() const;
    // Where hammers fly to.
    glm::vec2 CenterOfMassPosition() const;

    // Balls on their way into the piece: it closes, and full segments leave, when the last has landed.
    void IncrementPendingBallAnimation() { ++_pendingBallAnimations; }
    void DecrementPendingBallAnimation();
    bool HasPendingBallAnimations() const { return _pendingBallAnimations > 0; }

private:
    std::shared_ptr<PieceModel> _model;
    int _pendingBallAnimations = 0;
};
