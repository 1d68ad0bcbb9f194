/*
 * Keeps the picture of a piece in step with its model. Setup subscribes to the model's events,
 * whose handlers redraw, play effects or start the closing. Redrawing has three depths:
 * BuildSegments makes the segment views, ShowShape renews what depends on visible cells, and Show
 * refreshes the looks. The motor moves the object, while lifting, gliding and shaking move only
 * the body inside it. Full segments, and later the full piece, wait until no balls are in flight;
 * Close then plays the animations and reports back to the model.
 */
#include "board-views/pieces/PieceView.h"

#include "board-views/BoardOrder.h"
#include "board-views/ColorUtilities.h"
#include "board-views/pieces/OverlayPlacement.h"
#include "board-views/pieces/PieceEffects.h"
#include "board-views/pieces/PieceLockView.h"
#include "board-views/pieces/PieceSegmentView.h"
#include "core-play/board/LayerConfig.h"
#include "core-play/board/PieceMotor2D.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Resolver.h"
#include "engine/core/Guard.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SubtreePicture.h"
#include "engine/physics/Collider.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "sound/AudioManager.h"

#include <utility>

constexpr float HeldScale = 1.03f;
// The distance between the two board orders is added to a piece's layers, not assigned, so they
// keep their sequence among themselves.
constexpr int HeldRise = BoardOrder::HeldPiece - BoardOrder::Pieces;
constexpr float LiftSeconds = 0.09f, DropSeconds = 0.12f, GlideSeconds = 0.08f;
// Ways and depths are in cells and are multiplied by _cellSize when used. Here 8 swings per second
// over 0.25 seconds make two swings.
constexpr float BlockedWay = 0.03f, BlockedSeconds = 0.25f;
constexpr int BlockedSwings = 8;  // per second
constexpr float HitDepth = 0.04f, HitSeconds = 0.3f;
constexpr int HitSwings = 6;
constexpr float ArrowMargin = 0.05f, ArrowThickness = 0.5f;

PieceView::PieceView(Settings settings) : _settings(std::move(settings)) {}

void PieceView::Inject(Resolver& services) {
    services.Fill(_audio);
}

void PieceView::Setup(std::shared_ptr<PieceModel> piece, const BoardContext& board, float movementSpeed) {
    _model = std::move(piece);
    // Divides out the scale that the object already has: cells of 0.8 in the world under an object
    // scale of 0.5 give 1.6. The body takes this as its scale, so everything in it can measure in
    // cells.
    _cellSize = board.CellSize() / Object().WorldScale().x;
    _settings.body->SetScale(_cellSize);
    Motor().Initialize(_model, board, movementSpeed);
    Follow(*_model);
    BuildSegments();
    ShowShape();
}

void PieceView::Rebuild() {
    if (!_model) return;
    _coveredLocals.clear();  // cells under crates can't be targeted
    Motor().SyncToModel();
    BuildSegments();
    ShowShape();
}

void PieceView::Follow(PieceModel& piece) {
    using enum PieceLook::Cover;
    Listen(piece.OnSegmentProgressChanged, [this](const PieceSegmentData&) { Show(); });
    Listen(piece.OnSegmentRemoved, [this](int index) { HandleSegmentRemoved(index); });
    Listen(piece.OnRemoved, [this] { HandleRemoved(); });
    // Crates are known by board cells and covered cells by piece cells, so each move can change
    // which are covered. The set is copied because the callee assigns its argument to _crateCells.
    Listen(piece.OnPositionChanged, [this](Cell, Cell) { ApplyCrateOcclusion(CellSet(_crateCells)); });
    Listen(piece.OnLockStateChanged, [this] { Show(); });

    // The last hit or key plays the opening instead of the hit. This doesn't wait for the state event: a
    // freed piece may be served and removed before that arrives here.
    Listen(piece.OnLockProgressChanged, [this](int received, int required) {
        if (received >= required) {
            _settings.lock->Open();
            _audio->PlaySound(AudioType::LockUnlock);
            return PieceEffects::PlayUnlocking(
                *Object().Parent(), _settings.lock->LockPosition(),
                ColorUtilities::GetElementTones(_model->LockConfig().colorOfUnderLayerPiece));
        }
        Show();
        _settings.lock->Bounce();
        // The sound number counts from 0, so the first key gives 0 and the third gives 2.
        _audio->PlayMultiSound(AudioType::LockKey, received - 1);
    });
    Listen(piece.OnIceProgressChanged, [this](int received, int required) {
        // Show comes first, so that the effects below start from the new count and look.
        Show();
        if (received >= required) {
            _audio->PlaySound(AudioType::IceShatter);
            return PlayReveal(Ice);
        }
        PlayHit(Ice);
        _audio->PlayMultiSound(AudioType::IceLayerHit, received - 1);
    });
    Listen(piece.OnMysteryProgressChanged, [this](int received, int required) {
        Show();
        if (received < required) return PlayHit(Mystery);
        _audio->PlaySound(AudioType::MysteryReveal);
        PlayReveal(Mystery);
    });
    Listen(piece.OnCrateProgressChanged, [this](int received, int required) {
        Show();
        // The last hit gets no effect here, because OnCrateOpened plays the breaking and hides the
        // piece.
        if (received >= required) return;
        PlayHit(Crate);
        _audio->PlayMultiSound(AudioType::CrateHit, received - 1);
    });
    Listen(piece.OnCrateOpened, [this] {
        _audio->PlaySound(AudioType::CrateBreak);
        // The effect belongs to the object's parent and takes its positions beforehand, so hiding
        // the piece doesn't hide it.
        PieceEffects::PlayBreaking(*Object().Parent(), Crate, CellPositions());
        Object().SetActive(false);
    });
}

// For a hit that doesn't break the cover.
void PieceView::PlayHit(PieceLook::Cover cover) {
    PieceEffects::PlayHit(*Object().Parent(), cover, CellPositions());
    // The first segment's count is pulsed for the whole piece, so there must be at least one
    // segment.
    _segments.front()->PlayCounted();
    // A punch that is still running is brought to its end first. Otherwise the new one would start
    // from a displaced body and leave it off its place.
    _shaking.Complete();
    _shaking = PunchBy(*_settings.body, -HitDepth * _cellSize, HitSeconds, HitSwings);
}

void PieceView::PlayReveal(PieceLook::Cover broken) {
    PieceEffects::PlayBreaking(*Object().Parent(), broken, CellPositions());
    for (const auto& segment : _segments) segment->PlayReveal();
}

// Makes the views in the sequence of the model's segments. Show and HandleSegmentRemoved pair the
// two lists by index, so this sequence must be kept.
void PieceView::BuildSegments() {
    for (const auto& segment : std::exchange(_segments, {})) segment->Object().Destroy();
    for (const auto& segment : _model->Segments()) {
        auto& view = Instantiate<PieceSegmentView>(_settings.segment, *_settings.segments);
        view.Object().SetName("Segment_" + std::to_string(segment->id));
        _segments.emplace_back(view);
    }
}

// Updates everything that depends on the piece's cells and on which of them are visible.
void PieceView::ShowShape() {
    // Puts the middle of the footprint on the body's origin, so that lifting scales the piece
    // about its middle. The whole footprint counts, hidden cells too, so crates don't shift the
    // picture.
    _settings.cells->SetPosition(-OverlayPlacement::MiddleOf(_model->Footprint()));

    if (_colliders) _colliders->Destroy();
    // The colliders hang on the object, not on the body, so lifting and shaking don't move them.
    // They therefore repeat the body's scale, and the offset of the cells has to be multiplied by
    // it: -1.5 cells at a cell size of 2 become -3.
    _colliders = Object().AddChild("Colliders");
    _colliders->SetLayer(LayerConfig::PieceObstacle);
    _colliders->SetScale(_cellSize);
    _colliders->SetPosition(glm::vec2(_settings.cells->Position()) * _cellSize);
    for (const Cell local : VisibleOf(_model->Footprint()))
        _colliders->Add<BoxCollider>({.centre = OverlayPlacement::MiddleOf(local)});

    ShowStitches();
    Show();
}

void PieceView::ShowStitches() {
    _settings.stitches->DestroyChildren();
    // Looks only to the right and upwards from a cell, so a border between two cells is met once.
    // The stitch goes half a step from the cell's middle.
    const auto join = [this](Cell local, Cell step, const Template& stitch) {
        const auto here = _model->TryGetSegmentIndexAtLocal(local);
        const auto there = _model->TryGetSegmentIndexAtLocal(local + step);
        if (!there || here == there || _coveredLocals.contains(local)) return;
        const glm::vec2 border = OverlayPlacement::MiddleOf(local) + glm::vec2(step) / 2.0f;
        auto& made = Instantiate<Renderer>(stitch, *_settings.stitches);
        made.Object().SetPosition(border);
        // SetHeld raises just the stitches that exist at that moment. One made during a drag must
        // be raised here, or the release would lower it below its normal order.
        if (_isHeld) made.SetOrder(made.Order() + HeldRise);
    };
    for (const Cell local : _model->Footprint()) {
        join(local, {1, 0}, _settings.horizontalStitch);
        join(local, {0, 1}, _settings.verticalStitch);
    }
}

void PieceView::Show() {
    const std::vector<Cell> visible = VisibleOf(_model->Footprint());
    for (int i = 0; i < int(_segments.size()); ++i) {
        std::vector<Cell> cells = VisibleOf(_model->Segments()[i]->locals);
        PieceLook look = GetPieceLook(*_model, i);
        // Only a segment with visible cells can make room. An empty list still goes to the segment
        // view, which then hides itself.
        if (_model->IsLocked() && !cells.empty()) look.MakeRoomForLock(visible, cells);
        _segments[i]->Show(std::move(look), std::move(cells));
    }
    _settings.lock->Show(*_model, visible);
    ShowArrow(visible);
}

void PieceView::ShowArrow(const std::vector<Cell>& cells) {
    const MovementConstraint constraint = _model->OrientationConstraint();
    // The placement is empty without visible cells, and the arrow is then hidden, as it is under
    // ice.
    const auto placement =
        cells.empty() ? std::nullopt : OverlayPlacement::GetArrowPlacement(cells, constraint);
    const bool isShown = placement && !_model->IsIced();
    _settings.arrow->Object().SetActive(isShown);
    _settings.arrowRim->Object().SetActive(isShown);
    if (!isShown) return;

    const bool isHorizontal = constraint == MovementConstraint::Horizontal;
    // The margin is left at both ends: an arrow over 3 cells is 2.9 long.
    const float length = float(placement->length) - 2 * ArrowMargin;
    const auto show = [&](SpriteRenderer& arrow, Sprite across, Sprite upright) {
        arrow.Object().SetPosition(placement->middle);
        arrow.SetSprite(isHorizontal ? across : upright);
        arrow.SetSize(isHorizontal ? glm::vec2(length, ArrowThickness) : glm::vec2(ArrowThickness, length));
    };
    show(*_settings.arrow, "marks/arrow_horizontal", "marks/arrow_vertical");
    show(*_settings.arrowRim, "marks/arrow_horizontal_deep", "marks/arrow_vertical_deep");
    _settings.arrowRim->SetTint(GetPieceLook(*_model, 0).tones.deep);
}

void PieceView::ApplyCrateOcclusion(const CellSet& crateCells) {
    if (!_model || _model->IsCrate()) return;
    _crateCells = crateCells;
    CellSet covered;
    // Adds the piece's position to compare with the crates: at (2, 3) the local cell (1, 0) is
    // covered by a crate cell (3, 3).
    for (const Cell local : _model->Footprint())
        if (crateCells.contains(_model->Position() + local)) covered.insert(local);
    // Most of the work is in ShowShape, which makes colliders and stitches anew, so an unchanged
    // set ends here.
    if (covered == _coveredLocals) return;
    _coveredLocals = std::move(covered);
    ShowShape();
}

std::vector<Cell> PieceView::VisibleOf(const std::vector<Cell>& locals) const {
    std::vector<Cell> visible = locals;
    std::erase_if(visible, [this](Cell local) { return _coveredLocals.contains(local); });
    return visible;
}

std::vector<glm::vec2> PieceView::CellPositions() const {
    std::vector<glm::vec2> positions;
    for (const Cell local : VisibleOf(_model->Footprint())) positions.push_back(CellPosition(local));
    return positions;
}

glm::vec2 PieceView::CellPosition(Cell local) const {
    return _settings.cells->ToWorld(OverlayPlacement::MiddleOf(local));
}

int PieceView::Id() const {
    return KnownModel().Id();
}

bool PieceView::IsComplete() const {
    return KnownModel().IsComplete();
}

PieceMotor2D& PieceView::Motor() const {
    return *Object().Find<PieceMotor2D>();
}

// Skips renderers within a segment's picture, whose orders only count there.
static std::vector<Renderer*> LayersOf(const SceneObject& object) {
    auto layers = object.FindAllBelow<Renderer>(true);
    // A picture is a renderer too and stays in the list, so it moves as a whole while its content
    // keeps its own orders.
    std::erase_if(layers, [](const Renderer* layer) {
        const Renderer* picture = layer->Object().FindAbove<SubtreePicture>();
        return picture && picture != layer;
    });
    return layers;
}

static void Raise(const SceneObject& object, int rise) {
    for (Renderer* layer : LayersOf(object)) layer->SetOrder(layer->Order() + rise);
}

void PieceView::SetHeld(bool isHeld) {
    // Raise is relative, so a repeated call with the same state would shift the orders twice.
    if (std::exchange(_isHeld, isHeld) == isHeld) return;
    // The shaking also writes the body's position, so it has to end before that is read and
    // tweened below.
    _shaking.Complete();
    _settings.stitches->SetActive(true);
    Raise(*_settings.body, isHeld ? HeldRise : -HeldRise);
    const float seconds = isHeld ? LiftSeconds : DropSeconds;
    for (const auto& segment : _segments) segment->SetHeld(isHeld, seconds);

    // The object of a released piece is in its place at once; only its picture glides there.
    SceneObject& body = *_settings.body;
    // Puts the body back where it was last seen, although the object has moved on. Settle then
    // takes it to the object.
    if (!isHeld) body.SetPosition(Object().ToLocal(_seenPlace));
    _seenPlace = glm::vec2(body.WorldPosition());
    Settle(seconds);
}

void PieceView::GlideBy(glm::vec2 jump) {
    if (!_isHeld) return;  // a full piece is released and glides already
    SceneObject& body = *_settings.body;
    // Takes the jump back for the picture: after a jump of (2, 0) the body lies 2 to the left of
    // its object and glides to it from there.
    body.SetWorldPosition(glm::vec2(body.WorldPosition()) - jump);
    Settle(GlideSeconds);
}

// Moves the picture back to the object's real position.
void PieceView::Settle(float seconds) {
    SceneObject& body = *_settings.body;
    // Killed, not completed, so the new movement starts from the scale and place reached so far.
    _lifting.Kill();
    _lifting = Sequence::Create()
                   .Append(ScaleTo(body, glm::vec2(_cellSize * (_isHeld ? HeldScale : 1)), seconds))
                   .Join(MoveTo(body, glm::vec2(0), seconds));
}

void PieceView::OnLateUpdate() {
    if (_isHeld) _seenPlace = glm::vec2(_settings.body->WorldPosition());
}

void PieceView::PlayBlocked() {
    SceneObject& body = *_settings.body;
    _shaking.Complete();
    _shaking = Tween::Punch([&body] { return body.Position().x; },
                            [&body](float x) { body.SetPosition(glm::vec2(x, 0)); }, BlockedWay * _cellSize,
                            BlockedSeconds, BlockedSwings)
                   .LinkTo(body);
}

void PieceView::SetTargeted(bool isTargeted) {
    for (Renderer* renderer : LayersOf(*_settings.body))
        renderer->SetSortingLayer(isTargeted ? SortingLayer::Highlight : SortingLayer::Default);
    for (const auto& segment : _segments) segment->SetRimShown(isTargeted);
}

std::optional<glm::vec2> PieceView::KeyLockPosition() const {
    if (!_model || !_model->IsLocked()) return std::nullopt;
    return _settings.lock->LockPosition();
}

glm::vec2 PieceView::CenterOfMassPosition() const {
    // Uses the whole footprint, so crates don't shift this point, and KnownModel, so it still
    // works after the piece has left the board.
    return _settings.cells->ToWorld(OverlayPlacement::GetLockPlacement(KnownModel().Footprint()).middle);
}

SceneObject& PieceView::SegmentObject(int index) const {
    return _segments.at(std::size_t(index))->Object();
}

void PieceView::DecrementPendingBallAnimation() {
    // The count stops at zero. Closing is tried after each landing and waits by itself while balls
    // remain.
    if (_pendingBallAnimations > 0) --_pendingBallAnimations;
    CloseWhatIsFull();
}

// The segment drops onto its cells, while the rest of the piece may still be dragged.
void PieceView::HandleSegmentRemoved(int index) {
    _audio->PlaySound(AudioType::StitchTear);
    // The reference is copied before the erase. From here on the indices match the model again:
    // with segment 0 gone, the former segment 1 is found at 0.
    const Ref<PieceSegmentView> full = _segments.at(std::size_t(index));
    _segments.erase(_segments.begin() + index);
    full->SetHeld(false, DropSeconds);
    SceneObject& part = full->Object();
    // Has to be read before SetParent, while the position still counts in cells from the piece's
    // anchor.
    const glm::vec2 place = Motor().GetPlaceAtRest(glm::vec2(part.Position()));
    part.SetParent(*Object().Parent());
    if (_isHeld) {
        // The part was raised with the body, but the later release of the piece no longer reaches
        // it, so it is lowered here.
        Raise(part, -HeldRise);
        // Starts where the part was last seen, even if the body has moved since: a middle at x =
        // 5, with the body at 4 but last seen at 3.8, starts from 4.8.
        part.SetWorldPosition(full->Middle() + _seenPlace - glm::vec2(_settings.body->WorldPosition()));
        MoveTo(part, part.Parent()->ToLocal(place), DropSeconds);
        // This is the scale the part had in a piece that isn't held, now that it shares the
        // piece's parent.
        ScaleTo(part, glm::vec2(Object().Scale()) * _cellSize, DropSeconds);
    }
    _fullSegments.push_back(full);
    Motor().UpdateFootprint();
    ApplyCrateOcclusion(CellSet(_crateCells));
    // Needed even after the line above, which redraws only if the set of covered cells has
    // changed.
    ShowShape();
    // The others are sewn together again when the piece is put down.
    _settings.stitches->SetActive(!_isHeld);
    CloseWhatIsFull();
}

void PieceView::HandleRemoved() {
    StopListening();
    // GetModel gives null from now on, while KnownModel still answers from the closing model.
    _closingModel = std::exchange(_model, nullptr);
    if (Motor().IsDragging()) {
        // A full piece has no colour any more, so coloured floor would send it back to where it came from.
        Motor().SetCellValidator({});
        _closingModel->SetPosition(Motor().EndDrag());
    }
    // Comes after the end of the drag, because the glide is measured from the object's final
    // place.
    SetHeld(false);
    _colliders->Destroy();
    CloseWhatIsFull();
}

void PieceView::CloseWhatIsFull() {
    if (HasPendingBallAnimations()) return;
    // The list is emptied first, so no segment is closed twice. A reference may have lost its
    // object while it waited.
    for (const auto& segment : std::exchange(_fullSegments, {}))
        if (segment) segment->PlayClosingEffect().Forget();
    // Close empties _segments before its first wait, so a later call finds nothing left and
    // doesn't start it again.
    if (_closingModel && !_segments.empty()) Close().Forget();
}

Task<> PieceView::Close() {
    // The level waits for this call, so it is also made when the view is destroyed early.
    struct Report {
        std::shared_ptr<PieceModel> piece;
        // Runs when the coroutine ends or its frame is destroyed. The shared pointer keeps the
        // model alive until then, and Guarded is there because an exception leaving a destructor
        // would end the program.
        ~Report() {
            Guarded("PieceView", [this] { piece->NotifyViewCloseComplete(); });
        }
    };
    const Report report{_closingModel};
    _audio->PlaySound(AudioType::PieceClose);
    const auto segments = std::exchange(_segments, {});
    // The segments move out of the body, so that hiding it removes the arrow, lock and stitches
    // but leaves them visible.
    for (const auto& segment : segments) segment->Object().SetParent(*Object().Parent());
    _settings.body->SetActive(false);
    // The segments close one after another. Both they and this view can be destroyed during a
    // wait, hence the checks; the list is a local one and outlasts the view.
    for (const auto& segment : segments)
        if (segment) co_await segment->PlayClosingEffect();
    if (!IsDestroyed()) Object().Destroy();
}
