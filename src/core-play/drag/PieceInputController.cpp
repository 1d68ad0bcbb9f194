/*
 * Lets a finger drag one piece across the board. On a physics step, a controller without a drag
 * looks for a new touch on its piece, and one with a drag moves the piece after its finger in
 * small steps, updating the model's cell and taking balls on the way. Such a step may close the
 * piece and thereby end the drag, so _drag is tested again after calls that can change the model.
 * A static reference shared by the controllers keeps a second drag from starting.
 */
#include "core-play/drag/PieceInputController.h"

#include "board-views/pieces/PieceView.h"
#include "core-play/board/BoardInput.h"
#include "core-play/board/LayerConfig.h"
#include "core-play/board/PieceMotor2D.h"
#include "core-play/drag/DragSurroundings.h"
#include "core-play/drag/PieceAbsorption.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Resolver.h"
#include "engine/core/Guard.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITouches.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "sound/AudioManager.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <array>
#include <limits>

// Enough for a flick across the whole board in one frame.
constexpr int MaxStepsInAFrame = 40;
// In cells. A piece that moves further than its finger by more than this glides there instead of jumping.
constexpr float LongestUnseenJump = 0.04f;

static const HapticEffect DragStartHaptic{.id = "drag_start", .priority = 1, .track = "2"};
static const HapticEffect DragContinueHaptic{.id = "drag_continue", .priority = 0, .track = "1"};
static const HapticEffect DragEndHaptic{.id = "drag_end", .priority = 1, .track = "2"};

struct PieceInputController::Drag {
    int finger;
    std::shared_ptr<PieceModel> piece;
    Cell cell;
    DragSurroundings surroundings;
    std::array<Subscription, 3> subscriptions;
    bool mayEnd = false;  // keeps EndDrag from running before OnDragBegan, or twice
};

// The board's reactions support only one drag at a time.
static Ref<PieceInputController> dragging;

PieceInputController::PieceInputController() = default;
// Defined here because destroying the drag needs the complete type.
PieceInputController::~PieceInputController() = default;

void PieceInputController::Inject(Resolver& services) {
    services.Fill(_config);
    services.Fill(_audio);
    services.Fill(_haptics);
    services.Fill(_input);
}

void PieceInputController::Initialize(LevelSpawner& board) {
    _board = board;
    _view = Object().Find<PieceView>();
    _absorption = std::make_unique<PieceAbsorption>(board, *_view);
    Listen(_input->OnHeld, &PieceInputController::CancelActiveDragIfAny);
}

void PieceInputController::CancelActiveDragIfAny() {
    if (_drag) EndDrag();
}

Cell PieceInputController::CurrentCell() const {
    return _drag ? _drag->cell : Cell(0);
}

void PieceInputController::OnPhysicsStep(float seconds) {
    if (_input->IsHeld() || !_view || !Camera::Main()) return;
    if (!_drag) TryBeginDrag(seconds);
    // Also runs in the step that began the drag, so a touch that is already lifted ends it at
    // once.
    if (_drag) FollowFinger(seconds);
}

void PieceInputController::FollowFinger(float seconds) {
    const Touch* touch = Input::Get().Find(_drag->finger);
    // A lifted finger still reports its last position.
    if (touch && touch->phase != TouchPhase::Cancelled) {
        MoveAfter(Camera::Main()->ScreenToWorld(touch->position), seconds);
    }
    // A lifted finger has still moved the piece above, while a cancelled or lost touch ends the
    // drag without another move.
    if (_drag && !(touch && touch->IsDown())) EndDrag();
}

void PieceInputController::TryBeginDrag(float seconds) {
    if (!_input->MayPickUp()) return;
    const Touch* touch = UITouches::Get().FindNewBeside();
    if (!touch) return;

    const glm::vec2 place = Camera::Main()->ScreenToWorld(touch->position);
    const Grab grab = FindPieceAt(place);
    // Each idle controller does this search, so only the one whose piece was found goes on.
    if (grab.piece != _view.Get()) return;
    // The finger of the current drag may have been lifted in the same frame.
    if (dragging) dragging->FollowFinger(seconds);
    if (dragging) return;
    // Only a direct hit can find a piece that can't be dragged, since the search around the finger
    // skips those.
    if (CanBeDragged(*grab.piece))
        BeginDrag(touch->finger, place, GainFor(grab.distance));
    else
        grab.piece->PlayBlocked();
}

bool PieceInputController::CanBeDragged(const PieceView& view) const {
    const auto& piece = view.GetModel();
    return piece && _board->GetLevelModel()->CanBeDragged(*piece);
}

PieceInputController::Grab PieceInputController::FindPieceAt(glm::vec2 place) const {
    const Physics& physics = Physics::Get();
    for (const Collider* collider : physics.FindAt(place, LayerConfig::PiecePhysicsHitLayerMask))
        if (PieceView* piece = collider->Object().FindAbove<PieceView>()) return {piece, 0};

    Grab nearest{nullptr, std::numeric_limits<float>::max()};
    const auto config = _config->GetConfig();
    if (!config->advancedMovementEnabled) return nearest;
    const float reach = config->dragDistanceThreshold * _board->GetBoardContext().CellSize();
    for (const Collider* collider :
         physics.FindInCircle(place, reach, LayerConfig::PiecePhysicsHitLayerMask)) {
        PieceView* piece = collider->Object().FindAbove<PieceView>();
        const float distance = glm::distance(place, collider->NearestPoint(place));
        // On equal distances the first collider found wins.
        if (piece && CanBeDragged(*piece) && distance < nearest.distance) nearest = {piece, distance};
    }
    return nearest;
}

float PieceInputController::GainFor(float distance) const {
    const auto config = _config->GetConfig();
    const float cells = distance / _board->GetBoardContext().CellSize();
    if (!config->advancedMovementEnabled || cells <= 1) return 1;
    if (cells >= config->dragDistanceThreshold) return config->dragMultiplier;
    // Here 1 < cells < threshold, so the divisor is positive. With a threshold of 3 and a
    // multiplier of 2, a distance of 2 cells gives 1 + 1 * 1 / 2 = 1.5.
    return 1 + (config->dragMultiplier - 1) * (cells - 1) / (config->dragDistanceThreshold - 1);
}

void PieceInputController::BeginDrag(int finger, glm::vec2 place, float gain) {
    const auto piece = _view->GetModel();
    dragging = *this;
    _drag.reset(new Drag{finger, piece, piece->Position(), {*_board, piece}, {}});
    // An exception in a listener must not leave the piece attached to the finger.
    Guarded("PieceInputController", [&] { PickUp(place, gain); });
    // EndDrag does nothing while mayEnd is false, so a missing drag here means that OnDestroy has
    // run.
    if (!_drag) return;
    Guarded("PieceInputController", [this] { OnDragBegan(*_view); });
    if (!_drag) return;
    _drag->mayEnd = true;
    // Requests to end the drag were ignored until now, so both reasons for one are checked here.
    if (_input->IsHeld()) EndDrag();
    EndDragIfPieceLeft();
}

void PieceInputController::PickUp(glm::vec2 finger, float gain) {
    const auto piece = _drag->piece;
    // Subscribed before the first Absorb, whose balls may already change the piece.
    _drag->subscriptions = {
        piece->OnNextLayerPromoted.Subscribe([this](const PieceSegmentData&) { HandlePieceChanged(); }),
        piece->OnSegmentRemoved.Subscribe([this](int) { HandlePieceChanged(); }),
        piece->OnMysteryStateChanged.Subscribe([this] { HandlePieceChanged(); }),
    };
    PieceMotor2D& motor = _view->Motor();
    motor.SetCellValidator(
        [level = _board->GetLevelModel(), piece](Cell anchor) { return level->CanRestAt(*piece, anchor); });
    motor.BeginDrag(finger, gain);
    _audio->PlayRepeatSound(AudioType::BallDrag);
    _haptics->Play(DragStartHaptic);

    _view->SetHeld(true);
    // Puts the balls on the layers that Absorb searches.
    _drag->surroundings.Open();
    Absorb();
    if (_drag) _drag->surroundings.Follow(_drag->cell);
}

// The part of a piece's movement that exceeds the finger's.
static glm::vec2 JumpOf(glm::vec2 moved, glm::vec2 pulled) {
    // Works on each axis by itself: a move of (3, 0.5) after a pull of (2, 0) leaves (1, 0.5).
    return moved - glm::clamp(moved, glm::min(pulled, glm::vec2(0)), glm::max(pulled, glm::vec2(0)));
}

void PieceInputController::MoveAfter(glm::vec2 finger, float seconds) {
    const glm::vec2 pulled = _view->Motor().ContinueDrag(finger, seconds);
    glm::vec2 moved(0);
    for (int step = 0; step < MaxStepsInAFrame && _drag; ++step) {
        const glm::vec2 from(Object().WorldPosition());
        const bool isOnItsWay = _view->Motor().Step();
        // Measured before MoveTo and Absorb, which can shift the object when the piece loses
        // cells; such a shift doesn't count as movement.
        moved += glm::vec2(Object().WorldPosition()) - from;
        const Cell cell = _view->Motor().GetCurrentCandidateCell();
        if (cell != _drag->cell) MoveTo(cell);
        // Runs even if the cell is the same, as the piece may have come within reach of another
        // ball.
        if (_drag) Absorb();
        if (!isOnItsWay) break;
    }
    // When its way clears, a blocked piece catches up with the finger at once.
    const glm::vec2 jump = JumpOf(moved, pulled);
    if (_view && glm::length(jump) > LongestUnseenJump * _board->GetBoardContext().CellSize())
        _view->GlideBy(jump);
}

void PieceInputController::MoveTo(Cell cell) {
    // Stored before the model moves, because a dispenser may change the piece then and
    // HandlePieceChanged reads this cell.
    _drag->cell = cell;
    _drag->surroundings.Follow(cell);
    _haptics->Play(DragContinueHaptic);
    _drag->piece->SetPosition(cell);  // dispensers may fill it
    EndDragIfPieceLeft();
}

void PieceInputController::Absorb() {
    // While the piece couldn't be placed on its nearest cell, it takes nothing.
    if (_board->GetLevelModel()->CanPlacePieceAt(*_drag->piece, _drag->cell)) _absorption->TryAbsorbBalls();
    EndDragIfPieceLeft();
}

void PieceInputController::HandlePieceChanged() {
    _view->Motor().UpdateFootprint();
    _drag->surroundings.Open();
    _drag->surroundings.Follow(_drag->cell);
}

void PieceInputController::EndDragIfPieceLeft() {
    if (_drag && _view->GetModel() != _drag->piece) EndDrag();
}

void PieceInputController::EndDrag() {
    // Clearing the flag first turns calls from within LayDown, where the last ball may close the
    // piece, into no-ops.
    if (!std::exchange(_drag->mayEnd, false)) return;
    Guarded("PieceInputController", [this] { LayDown(); });
    if (!_drag) return;
    // The validator shares ownership of the piece, so it is removed with the drag.
    _view->Motor().SetCellValidator({});
    _haptics->Play(DragEndHaptic);
    _view->SetHeld(false);
    _drag->surroundings.Restore();
    // The drag and the static reference are cleared before OnDragEnded, so its listeners find the
    // drag finished.
    _drag.reset();
    dragging = nullptr;
    Guarded("PieceInputController", [this] { OnDragEnded(*_view); });
}

void PieceInputController::LayDown() {
    // The view of a full piece has ended the drag already.
    if (!_view->Motor().IsDragging()) return;
    _drag->piece->SetPosition(_view->Motor().EndDrag());
    // Needs no placement check as in Absorb, since the motor has just snapped the piece to a free
    // place.
    if (_drag) _absorption->TryAbsorbBalls();
}

void PieceInputController::OnDestroy() {
    // Skips EndDrag, so the piece isn't laid down and OnDragEnded isn't called; a method that is
    // still running finds _drag empty.
    _drag.reset();
}
