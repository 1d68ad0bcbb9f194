/*
 * Moves a dragged piece after the finger and puts it on a cell at the end. ContinueDrag turns the
 * finger's movement into a target and an aim that lags behind it, Step moves the piece towards the
 * aim as far as BodyMotion allows, and EndDrag chooses the nearest cell where the piece may rest.
 * Initialize has to come first, since it creates the motion. The model isn't changed here: EndDrag
 * only returns the new anchor.
 */
#include "core-play/board/PieceMotor2D.h"

#include "core-play/board/LayerConfig.h"
#include "core-play/model/PieceModel.h"
#include "engine/scene/SceneObject.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

// In this time a piece covers followSpeed / 50 of its distance to the finger; from 50 on it has no lag.
constexpr float FollowSeconds = 1.0f / 50;
// In cells; shorter movements count as standing still.
constexpr float Still = 0.01f;
// A released piece searches for a place within this many cells before it searches the whole board.
constexpr int SnapReach = 3;

void PieceMotor2D::Initialize(std::shared_ptr<const PieceModel> piece, const BoardContext& board,
                              float followSpeed) {
    _piece = std::move(piece);
    _board = board;
    _followSpeed = followSpeed > 0 ? followSpeed : DefaultFollowSpeed;
    _motion.emplace(Object(), board.CellSize());
    SyncToModel();
}

void PieceMotor2D::BeginDrag(glm::vec2 finger, float gain) {
    if (_isDragging || !IsEnabled() || !_piece) return;
    _isDragging = true;
    _gain = std::max(gain, 0.0f);
    // Only later differences from this place count, so the piece doesn't jump to the finger.
    _finger = finger;
    Hold();
}

glm::vec2 PieceMotor2D::ContinueDrag(glm::vec2 finger, float seconds) {
    if (!_isDragging) return {0, 0};
    const glm::vec2 wanted = (finger - std::exchange(_finger, finger)) * _gain;
    _target += wanted;
    // Pins the blocked axis to its place at the start of the drag, so that sideways movement can't
    // add up.
    if (_piece->OrientationConstraint() == MovementConstraint::Vertical) _target.x = _held.x;
    if (_piece->OrientationConstraint() == MovementConstraint::Horizontal) _target.y = _held.y;
    // The share of the distance that is left after this time, whatever the frame rate. At a speed
    // of 25, half is left after 0.02 seconds and a quarter after 0.04.
    const float left = std::pow(1 - std::min(_followSpeed * FollowSeconds, 1.0f), seconds / FollowSeconds);
    _aim = _target + (Position() - _target) * left;
    return wanted;
}

bool PieceMotor2D::Step() {
    if (!_isDragging) return false;
    const glm::vec2 from = Position();
    const glm::vec2 place = _motion->Move(from, _aim);
    Place(place);
    const float still = Still * _board.CellSize();
    // False both for a piece that has arrived and for one that is stuck. With cells of size 2 the
    // limit is 0.02.
    return glm::distance(place, from) > still && glm::distance(place, _aim) > still;
}

Cell PieceMotor2D::EndDrag() {
    // Starts from where the piece is, not from the target, which may lie beyond an obstacle.
    const Cell anchor = NearestRestCell(GetCurrentCandidateCell());
    _isDragging = false;
    Place(glm::vec2(_board.MiddleOf(anchor, _footprint)));
    return anchor;
}

Cell PieceMotor2D::GetCurrentCandidateCell() const {
    // The object stands at the middle of the footprint; subtracting the offset gives the anchor
    // that the conversion expects.
    return _board.WorldToCellCentered(Position() - _middle);
}

glm::vec2 PieceMotor2D::GetPlaceAtRest(glm::vec2 local) const {
    return glm::vec2(_board.GridToWorld(glm::vec2(GetCurrentCandidateCell()) + local));
}

glm::vec2 PieceMotor2D::GetCellAnchor(Cell local) const {
    return Position() - _middle + glm::vec2(local) * _board.CellSize();
}

void PieceMotor2D::UpdateFootprint() {
    if (!_piece) return;
    // Losing cells moves the middle of the footprint, so the object moves too and the remaining
    // cells stay in place. When (0, 0) and (1, 0) of size 1 shrink to (0, 0), the middle goes from
    // x = 1 to 0.5 and everything shifts by -0.5.
    const glm::vec2 before = _middle;
    TakeCells();
    // The target moves along, since the finger may be far ahead.
    const glm::vec2 shift = _middle - before;
    Place(Position() + shift);
    _target += shift;
    _aim += shift;
    _held += shift;
}

void PieceMotor2D::SyncToModel() {
    if (!_piece) return;
    TakeCells();
    Place(glm::vec2(_board.MiddleOf(_piece->Position(), _footprint)));
    Hold();
}

void PieceMotor2D::OnDisable() {
    // The piece stays where it is; no cell is chosen for it.
    _isDragging = false;
}

glm::vec2 PieceMotor2D::Position() const {
    return glm::vec2(Object().WorldPosition());
}

void PieceMotor2D::Place(glm::vec2 position) {
    Object().SetWorldPosition(position);
}

void PieceMotor2D::Hold() {
    _target = _aim = _held = Position();
}

void PieceMotor2D::TakeCells() {
    _footprint = _piece->Footprint();
    _middle = glm::vec2(_board.MiddleOf({0, 0}, _footprint) - _board.Origin());
    std::vector<BodyMotion::Cell> cells;
    for (const Cell local : _footprint) {
        const glm::vec2 middle = glm::vec2(_board.MiddleOf(local, {}) - _board.Origin());
        // Each cell of the footprint must belong to a segment, as the index is used unchecked.
        const Layer layer = LayerConfig::GetPieceLayer(*_piece, *_piece->TryGetSegmentIndexAtLocal(local));
        cells.push_back({middle - _middle, layer});
    }
    _motion->SetCells(std::move(cells), glm::vec2(_board.Origin()) + _middle);
}

bool PieceMotor2D::CanRestAt(Cell anchor) const {
    const auto isInside = [&](Cell local) { return _board.InBounds(anchor + local); };
    // An empty footprint is tested as a single cell, as in MiddleOf. Without a validator only the
    // bounds count.
    const bool fits = _footprint.empty() ? isInside({0, 0}) : std::ranges::all_of(_footprint, isInside);
    return fits && (!_cellValidator || _cellValidator(anchor));
}

Cell PieceMotor2D::NearestRestCell(Cell candidate) const {
    // Returned if no cell passes the test, so the result is on the board but may not be a valid
    // place.
    Cell nearest = _board.Clamp(candidate);
    int shortest = std::numeric_limits<int>::max();
    const auto look = [&](Cell from, Cell to) {
        for (Cell cell = from; cell.y <= to.y; ++cell.y) {
            for (cell.x = from.x; cell.x <= to.x; ++cell.x) {
                const Cell way = cell - candidate;
                const int distance = way.x * way.x + way.y * way.y;
                // Ties go to the cell found first, the one with the lowest y and then the lowest
                // x. Comparing distances first saves calls of the validator.
                if (distance >= shortest || !CanRestAt(cell)) continue;
                nearest = cell;
                shortest = distance;
            }
        }
        return shortest < std::numeric_limits<int>::max();
    };
    if (CanRestAt(candidate)) return candidate;
    // A hit among the 7 by 7 cells around the candidate ends the search, even if a cell outside is
    // nearer: a corner has the squared distance 18, a cell 4 to the side only 16.
    if (!look(candidate - SnapReach, candidate + SnapReach))
        look({0, 0}, {_board.Width() - 1, _board.Height() - 1});
    return nearest;
}
