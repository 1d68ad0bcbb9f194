/*
 * Shows the first balls of a dispenser's queue and moves them up as the queue empties. Inject has
 * to run before Bind, which subscribes to the model and has Align build the first balls.
 * Afterwards a pop drives the animation in HandlePopped, while OnChanged only renews the number. A
 * ball that is to live on is taken with TryDetachViewForBall before the model pops it, because
 * HandlePopped destroys whatever `_front` still holds.
 */
#include "board-views/DispenserView.h"

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "board-views/BoardOrder.h"
#include "board-views/ColorUtilities.h"
#include "board-views/pieces/PieceLook.h"
#include "board-views/themes/BoardViewProviders.h"
#include "core-play/board/BoardContext.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Resolver.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/Tones.h"

#include <algorithm>
#include <string>
#include <utility>

// All lengths in cells.
constexpr float BoxFrontOut = 0.07f, BoxBackIn = 0.12f;
constexpr float TowerUp = 0.08f;
constexpr float LeanOut = 0.12f;
constexpr float BadgePlace = 0.37f;
constexpr float SlideSeconds = 0.2f, AppearSeconds = 0.2f, LeanSeconds = 0.12f;
// The front ball covers the back one. The distance of 10 leaves room for the parts of a ball:
// BallView::SetOrder puts the shine one above the body.
constexpr int BackOrder = BoardOrder::Dispensers + 10, FrontOrder = BoardOrder::Dispensers + 20;

static glm::vec2 DirectionOf(DispenserDirection facing) {
    switch (facing) {
        case DispenserDirection::Up:
            return {0, 1};
        case DispenserDirection::Right:
            return {1, 0};
        case DispenserDirection::Down:
            return {0, -1};
        case DispenserDirection::Left:
            return {-1, 0};
    }
    return {0, 0};
}

// The corner for the number of a box: away from the opening, and at the upper right if possible.
static glm::vec2 BadgeCorner(DispenserDirection facing) {
    if (facing == DispenserDirection::Up) return {1, -1};
    if (facing == DispenserDirection::Right) return {-1, 1};
    return {1, 1};
}

DispenserView::DispenserView(Settings settings) : _settings(std::move(settings)) {}

void DispenserView::Inject(Resolver& services) {
    // Kept because MakeBall instantiates balls long after injection, so the resolver has to
    // outlive the view.
    _services = &services;
    services.Fill(_balls);
}

void DispenserView::Bind(std::shared_ptr<DispenserModel> dispenser, IBallViewFactory* ballFactory) {
    _model = std::move(dispenser);
    _ballFactory = ballFactory;
    Listen(_model->OnBallPopped, &DispenserView::HandlePopped);
    // Rebuilding the balls here would cut off the slide begun in HandlePopped, which in turn
    // leaves the number to this listener.
    Listen(_model->OnChanged, [this](const BallConfig&) { ShowCount(); });
    Align(_model->Facing());
}

void DispenserView::Align(DispenserDirection facing) {
    _facing = facing;
    if (IsBox()) {
        const char* const box = facing == DispenserDirection::Up     ? "dispensers/box_up"
                                : facing == DispenserDirection::Down ? "dispensers/box_down"
                                                                     : "dispensers/box_side";
        _settings.body->SetSprite(_settings.skin.Find(box));
        // One picture serves both sides: as it is for Left, mirrored for Right.
        _settings.body->SetFlip(facing == DispenserDirection::Right, false);
    }
    _settings.badge->SetPosition(MiddleOfCell + (IsBox() ? BadgeCorner(facing) : glm::vec2(1)) * BadgePlace);
    ForceRefresh();
}

void DispenserView::ForceRefresh() {
    for (auto& ball : {std::exchange(_front, {}), std::exchange(_back, {})})
        if (ball) ball->Object().Destroy();
    // Reset first, since FrontSlot adds the lean to the place.
    _leansOut = false;
    // A pending call would put a second ball into the back slot.
    _nextAppears.Kill();
    _front = MakeBall(0, FrontSlot());
    if (IsBox()) _back = MakeBall(1, BackSlot());
    ShowCount();
}

// A ball's object is placed at the upper left corner of its cell, so smaller balls have to be shifted.
static glm::vec2 PositionInSlot(glm::vec2 place, float scale) {
    // Scaling pulls the ball's middle towards the corner, and this shift brings it back: with the
    // middle at (0.5, -0.5) and scale 0.76, the object moves by (0.12, -0.12), and then by
    // `place`.
    return MiddleOfCell * (1 - scale) + place;
}

static void PutInSlot(BallView& ball, glm::vec2 place, float scale) {
    ball.Object().SetPosition(PositionInSlot(place, scale));
    ball.Object().SetScale(scale);
}

BallView* DispenserView::TryDetachViewForBall(const BallConfig& ball) {
    if (!_front || SlotFor(*_front) != SlotFor(ball)) return nullptr;
    // With `_front` empty, the pop that follows can't destroy the ball that the caller now holds.
    BallView& detached = *std::exchange(_front, {});
    Tween::KillAll(detached.Object());
    // Read before `_leansOut` is cleared, so a ball that leans out leaves from there.
    const Slot slot = FrontSlot();
    PutInSlot(detached, slot.place, slot.scale);  // it may still have been on its way there
    _leansOut = false;
    BallLayerController::Get().UnregisterDispenserBall(detached);
    detached.Object().SetParent(*Object().Parent());
    return &detached;
}

void DispenserView::SetFrontOccupied(bool isOccupied, const std::vector<ElementColor>& pieceColors) {
    const bool leansOut =
        isOccupied && _front && std::ranges::find(pieceColors, _front->GetColor()) != pieceColors.end();
    // Starts a tween only when the answer changes, so repeated calls during a drag don't restart
    // it. A tower's slot ignores the lean, so its ball stays where it is.
    if (std::exchange(_leansOut, leansOut) != leansOut && _front)
        MoveToSlot(*_front, FrontSlot(), LeanSeconds);
}

bool DispenserView::IsBox() const {
    return _model->GetDispenserType() == DispenserType::CardBox;
}

DispenserView::Slot DispenserView::FrontSlot() const {
    if (!IsBox()) return {{0, TowerUp}, 0.78f, FrontOrder};
    // A box that faces Right holds its ball at (0.07, 0), and at (0.19, 0) while it leans.
    return {DirectionOf(_facing) * (BoxFrontOut + (_leansOut ? LeanOut : 0)), 0.76f, FrontOrder};
}

DispenserView::Slot DispenserView::BackSlot() const {
    return {DirectionOf(_facing) * -BoxBackIn, 0.68f, BackOrder};
}

Ref<BallView> DispenserView::MakeBall(int index, const Slot& slot) {
    const auto config = _model->TryPeekAt(index);
    if (!config) return {};
    auto& ball = _ballFactory ? _ballFactory->Create(Object())
                              : Instantiate<BallView>(_balls->TryGetBallPrefab(config->color), Object(),
                                                      {.services = _services});
    ball.Show(*config);
    if (!_ballFactory) ball.SetColliderState(false);
    ball.SetOrder(slot.order);
    PutInSlot(ball, slot.place, slot.scale);
    // BallView::OnEnable has entered the new ball as an ordinary one, so it is moved over to the
    // dispenser balls.
    BallLayerController::Get().Unregister(ball);
    BallLayerController::Get().RegisterDispenserBall(ball);
    return ball;
}

// The front ball has been taken. In a box the one behind it slides forward, and then the next one appears.
void DispenserView::HandlePopped(const BallConfig&) {
    if (_front) _front->Object().Destroy();
    // Expects the model to have dropped the ball already: index 0 is the new front. If a second
    // pop comes within the 0.2 seconds of the slide, `_back` is still empty, so the front ball
    // grows from the queue instead, and the wait for the back ball begins again.
    _front = std::exchange(_back, {});
    _nextAppears.Kill();
    if (_front) {
        _front->SetOrder(FrontOrder);
        MoveToSlot(*_front, FrontSlot(), SlideSeconds);
    } else {
        _front = GrowBall(0, FrontSlot());
    }
    if (IsBox())
        _nextAppears = Tween::Call(SlideSeconds, [this] { _back = GrowBall(1, BackSlot()); }).LinkTo(*this);
}

Ref<BallView> DispenserView::GrowBall(int index, const Slot& slot) {
    const auto ball = MakeBall(index, slot);
    if (!ball) return {};
    // At scale 0 the object stands on the ball's middle, so moving and scaling over the same time
    // lets it grow from there.
    PutInSlot(*ball, slot.place, 0);
    MoveToSlot(*ball, slot, AppearSeconds);
    return ball;
}

void DispenserView::MoveToSlot(BallView& ball, const Slot& slot, float seconds) {
    SceneObject& object = ball.Object();
    Tween::KillAll(object);
    MoveTo(object, PositionInSlot(slot.place, slot.scale), seconds);
    ScaleTo(object, glm::vec2(slot.scale), seconds);
}

void DispenserView::ShowCount() {
    const int count = _model->Count();
    _settings.badge->SetActive(count >= _settings.countFrom);
    _settings.count->SetText(std::to_string(count));
    // The badge of a box has the colour of the ball that comes next.
    const auto next = _model->TryPeekAt(1);
    const Tones& tones = IsBox() && next ? ColorUtilities::GetElementTones(next->color) : Kit::IronBlue;
    _settings.badgeRim->SetTint(tones.deep);
    _settings.count->SetTint(DigitsOn(tones));
}
