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
constexpr float TowerFrontUp = 0.08f, TowerBackDown = 0.06f;
constexpr float LeanOut = 0.12f;
constexpr float BadgePlace = 0.37f;
constexpr float SlideSeconds = 0.2f, AppearSeconds = 0.2f, LeanSeconds = 0.12f;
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

// The corner for the number: away from the opening, and at the upper right if possible.
static glm::vec2 BadgeCorner(const DispenserModel& dispenser) {
    if (dispenser.GetDispenserType() == DispenserType::CardBox) {
        if (dispenser.Facing() == DispenserDirection::Up) return {1, -1};
        if (dispenser.Facing() == DispenserDirection::Right) return {-1, 1};
    }
    return {1, 1};
}

DispenserView::DispenserView(Settings settings) : _settings(std::move(settings)) {}

void DispenserView::Inject(Resolver& services) {
    _services = &services;
    services.Fill(_balls);
}

void DispenserView::Bind(std::shared_ptr<DispenserModel> dispenser) {
    _model = std::move(dispenser);
    if (_model->GetDispenserType() == DispenserType::CardBox) {
        const auto facing = _model->Facing();
        const char* const box = facing == DispenserDirection::Up     ? "dispensers/box_up"
                                : facing == DispenserDirection::Down ? "dispensers/box_down"
                                                                     : "dispensers/box_side";
        _settings.body->SetSprite(_settings.skin.Find(box));
        _settings.body->SetFlip(facing == DispenserDirection::Right, false);
    }
    _settings.badge->SetPosition(MiddleOfCell + BadgeCorner(*_model) * BadgePlace);
    Listen(_model->OnBallPopped, &DispenserView::HandlePopped);
    Listen(_model->OnChanged, &DispenserView::ShowCount);
    ForceRefresh();
}

void DispenserView::ForceRefresh() {
    for (auto& ball : {std::exchange(_front, {}), std::exchange(_back, {})})
        if (ball) ball->Object().Destroy();
    _leansOut = false;
    _front = MakeBall(0, FrontSlot());
    _back = MakeBall(1, BackSlot());
    ShowCount();
}

BallView* DispenserView::TryDetachViewForBall(const BallConfig& ball) {
    if (!_front || SlotFor(*_front) != SlotFor(ball)) return nullptr;
    BallView& detached = *std::exchange(_front, {});
    _leansOut = false;
    Tween::KillAll(detached.Object());
    BallLayerController::Get().UnregisterDispenserBall(detached);
    detached.Object().SetParent(*Object().Parent());
    return &detached;
}

void DispenserView::SetFrontOccupied(bool isOccupied, const std::vector<ElementColor>& pieceColors) {
    const bool leansOut =
        isOccupied && _front && std::ranges::find(pieceColors, _front->GetColor()) != pieceColors.end();
    if (std::exchange(_leansOut, leansOut) != leansOut && _front)
        MoveToSlot(*_front, FrontSlot(), LeanSeconds);
}

DispenserView::Slot DispenserView::FrontSlot() const {
    if (_model->GetDispenserType() == DispenserType::Tower) return {{0, TowerFrontUp}, 0.78f, FrontOrder};
    return {DirectionOf(_model->Facing()) * (BoxFrontOut + (_leansOut ? LeanOut : 0)), 0.76f, FrontOrder};
}

DispenserView::Slot DispenserView::BackSlot() const {
    if (_model->GetDispenserType() == DispenserType::Tower) return {{0, -TowerBackDown}, 0.74f, BackOrder};
    return {DirectionOf(_model->Facing()) * -BoxBackIn, 0.68f, BackOrder};
}

// A ball's object is placed at the upper left corner of its cell, so smaller balls have to be shifted.
static glm::vec2 PositionInSlot(glm::vec2 place, float scale) {
    return MiddleOfCell * (1 - scale) + place;
}

Ref<BallView> DispenserView::MakeBall(int index, const Slot& slot) {
    const auto config = _model->TryPeekAt(index);
    if (!config) return {};
    auto& ball =
        Instantiate<BallView>(_balls->TryGetBallPrefab(config->color), Object(), {.services = _services});
    ball.Show(*config);
    ball.SetColliderState(false);
    ball.SetOrder(slot.order);
    ball.Object().SetPosition(PositionInSlot(slot.place, slot.scale));
    ball.Object().SetScale(slot.scale);
    BallLayerController::Get().Unregister(ball);
    BallLayerController::Get().RegisterDispenserBall(ball);
    return ball;
}

// The front ball has been taken; the next ones move up.
void DispenserView::HandlePopped(const BallConfig&) {
    if (_front) _front->Object().Destroy();
    _front = std::exchange(_back, {});
    if (_front) {
        _front->SetOrder(FrontOrder);
        MoveToSlot(*_front, FrontSlot(), SlideSeconds);
    }
    const Slot slot = BackSlot();
    _back = MakeBall(1, slot);
    if (!_back) return;
    _back->Object().SetScale(0.0f);
    _back->Object().SetPosition(PositionInSlot(slot.place, 0));
    MoveToSlot(*_back, slot, AppearSeconds);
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
    const bool isBox = _model->GetDispenserType() == DispenserType::CardBox;
    const Tones& tones = isBox && next ? ColorUtilities::GetElementTones(next->color) : Kit::IronBlue;
    _settings.badgeRim->SetTint(tones.deep);
    _settings.count->SetTint(DigitsOn(tones));
}
