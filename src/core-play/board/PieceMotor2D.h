#pragma once

#include "core-play/board/BoardContext.h"
#include "engine/physics/BodyMotion.h"
#include "engine/scene/Component.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

class PieceModel;

// Moves a piece's object: it follows the finger until something blocks it, and snaps to the nearest free
// place on release. The object's position is always the middle of the piece's cells.
class PieceMotor2D final : public Component {
public:
    static constexpr float DefaultFollowSpeed = 60;

    // Whether the piece may rest with its anchor on a cell. Only called for places within the board.
    using CellValidator = std::function<bool(Cell anchor)>;

    // Moves the object to its model's position. Called by the view once it is built.
    void Initialize(std::shared_ptr<const PieceModel> piece, const BoardContext& board,
                    float followSpeed = DefaultFollowSpeed);
    void SetCellValidator(CellValidator validator) { _cellValidator = std::move(validator); }

    bool IsDragging() const { return _isDragging; }
    // With a gain of 1 the piece moves as far as the finger.
    void BeginDrag(glm::vec2 finger, float gain = 1);
    // Returns how far the finger has pulled the piece since the last call.
    glm::vec2 ContinueDrag(glm::vec2 finger, float seconds);
    // Moves by one step of less than half a cell. True when another step may get closer to the finger.
    bool Step();
    // Snaps the piece to the nearest free place and returns its anchor.
    Cell EndDrag();

    // The cell whose anchor is nearest to the piece, regardless of the finger.
    Cell GetCurrentCandidateCell() const;
    // Where a point of the piece lies once the piece rests on that cell. `local` is in cells from its anchor.
    glm::vec2 GetPlaceAtRest(glm::vec2 local) const;
    // The current position of the anchor of one of the piece's cells.
    glm::vec2 GetCellAnchor(Cell local) const;

    // To be called whenever the model's cells or colours change, also during a drag. The remaining cells keep
    // their places, so the object may move; the view then has to lay out its children again.
    void UpdateFootprint();
    // Moves the object to its model's position and takes over the model's current cells.
    void SyncToModel();

    void OnDisable() override;

private:
    glm::vec2 Position() const;
    void Place(glm::vec2 position);
    void Hold();  // makes the current position the target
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
    glm::vec2 _target{0};  // where the finger pulls the piece
    glm::vec2 _aim{0};     // the smoothed target of this frame
    glm::vec2 _held{0};    // fixes the other coordinate of a piece that is limited to one axis
};
