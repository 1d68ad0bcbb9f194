#pragma once

#include "core-play/board/BoardContext.h"
#include "engine/physics/BodyMotion.h"
#include "engine/scene/Component.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

class PieceModel;

// Moves one piece's object: after the finger up to what stops it, and on release to the nearest place where
// it may rest. The piece's object stands at the middle of its cells, always.
class PieceMotor2D final : public Component {
public:
    static constexpr float DefaultFollowSpeed = 60;

    // Whether the piece may rest with its anchor on a cell; the board's edge is looked after already.
    using CellValidator = std::function<bool(Cell anchor)>;

    // Places the object where its model is. The view calls this once it is built.
    void Initialize(std::shared_ptr<const PieceModel> piece, const BoardContext& board,
                    float followSpeed = DefaultFollowSpeed);
    void SetCellValidator(CellValidator validator) { _cellValidator = std::move(validator); }

    bool IsDragging() const { return _isDragging; }
    // With a gain of 1 the piece moves as far as the finger.
    void BeginDrag(glm::vec2 finger, float gain = 1);
    // Tells how far the finger has pulled since the last call.
    glm::vec2 ContinueDrag(glm::vec2 finger, float seconds);
    // One step after the finger, of less than half a cell. True when another one may lead on.
    bool Step();
    // Lays the piece down and says where.
    Cell EndDrag();

    // The anchor that the piece is nearest to, wherever the finger is.
    Cell GetCurrentCandidateCell() const;
    // Where the anchor of one of its cells is now.
    glm::vec2 GetCellAnchor(Cell local) const;

    // To be called whenever the model's cells or colours have changed: the remaining cells stay where they
    // are, also in the middle of a drag. The view lays out its children around the object's new place.
    void UpdateFootprint();
    // Puts the object where its model is, with the cells that it has now.
    void SyncToModel();

    void OnDisable() override;

private:
    glm::vec2 Position() const;
    void Place(glm::vec2 position);
    void Hold();  // the piece wants to be where it is
    void TakeCells();
    bool CanRestAt(Cell anchor) const;
    Cell NearestRestCell(Cell candidate) const;

    std::shared_ptr<const PieceModel> _piece;
    BoardContext _board;
    float _followSpeed = DefaultFollowSpeed;
    CellValidator _cellValidator;
    std::optional<BodyMotion> _motion;
    std::vector<Cell> _footprint;
    glm::vec2 _middle{0};  // of the cells, from the anchor

    bool _isDragging = false;
    float _gain = 1;
    glm::vec2 _finger{0};
    glm::vec2 _target{0};  // where the finger wants the piece
    glm::vec2 _aim{0};     // how far towards it the piece comes in this frame
    glm::vec2 _held{0};    // a piece bound to one axis keeps the other coordinate of this
};
