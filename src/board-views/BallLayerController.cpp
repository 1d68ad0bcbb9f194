/*
 * Keeps two lists of pointers to ball views, which it doesn't own, and runs what concerns many
 * balls at once. For a drag, AssignLayersForDrag gives floor balls the pass layer of the slot that
 * takes them, FindAbsorbableNear then looks for balls on such a layer, and ResetLayers blocks them
 * again. Highlights and sorting layers cover both lists, while physics layers and searches cover
 * the floor only.
 */
#include "board-views/BallLayerController.h"

#include "board-views/BallView.h"
#include "core-play/board/LayerConfig.h"
#include "engine/core/ProcessWide.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>
#include <glm/gtx/norm.hpp>

#include <algorithm>

// A ball that is entered twice stays in its first place, so loops over the list don't handle it
// twice.
static void Enter(std::vector<BallView*>& balls, BallView& ball) {
    if (std::ranges::find(balls, &ball) == balls.end()) balls.push_back(&ball);
}

BallLayerController& BallLayerController::Get() {
    static ProcessWide<BallLayerController> controller;
    return *controller;
}

void BallLayerController::Register(BallView& ball) {
    Enter(_balls, ball);
}

void BallLayerController::Unregister(BallView& ball) {
    std::erase(_balls, &ball);
}

void BallLayerController::RegisterDispenserBall(BallView& ball) {
    Enter(_dispenserBalls, ball);
}

void BallLayerController::UnregisterDispenserBall(BallView& ball) {
    std::erase(_dispenserBalls, &ball);
}

void BallLayerController::AssignLayersForDrag(const PieceModel& piece) {
    for (BallView* ball : _balls) {
        // The first slot that equals the ball's decides its layer. With the slots red, blue, blue,
        // a blue ball gets pass layer 1 and a green one is blocked.
        int slot = 0;
        // Segments beyond the number of pass layers aren't compared, which keeps the index valid
        // for GetBallPassLayer.
        const int slots = int(std::min(piece.Segments().size(), LayerConfig::BallPassLayers.size()));
        while (slot < slots && piece.GetAbsorbSlot(slot) != SlotFor(*ball)) ++slot;
        ball->SetPhysicsLayer(slot < slots ? LayerConfig::GetBallPassLayer(slot) : LayerConfig::BallBlocked);
    }
}

void BallLayerController::ResetLayers() {
    for (BallView* ball : _balls) ball->SetPhysicsLayer(LayerConfig::BallBlocked);
}

void BallLayerController::HighlightMatchingBalls(std::span<const AbsorbSlot> slots, float factor,
                                                 float seconds) {
    for (const auto* balls : {&_balls, &_dispenserBalls})
        for (BallView* ball : *balls)
            if (std::ranges::find(slots, SlotFor(*ball)) != slots.end())
                ball->PlayHighlightScale(factor, seconds);
}

void BallLayerController::ResetAllHighlights(float seconds) {
    for (const auto* balls : {&_balls, &_dispenserBalls})
        for (BallView* ball : *balls) ball->ResetHighlightScale(seconds);
}

// The larger of the two axis distances counts, so the reach is a square: with a halfCell of 0.5, a
// ball that is off by 0.5 on both axes is still found.
BallView* BallLayerController::FindAbsorbableNear(glm::vec2 cellAnchor, float halfCell, AbsorbSlot slot,
                                                  Layer passLayer) const {
    const auto found = std::ranges::find_if(_balls, [&](const BallView* ball) {
        const glm::vec2 apart = glm::abs(glm::vec2(ball->Object().WorldPosition()) - cellAnchor);
        return std::max(apart.x, apart.y) <= halfCell && SlotFor(*ball) == slot &&
               ball->Object().GetLayer() == passLayer;
    });
    return found == _balls.end() ? nullptr : *found;
}

BallView* BallLayerController::FindNearestFieldBall(glm::vec2 worldPosition, float maxDistance) const {
    BallView* nearest = nullptr;
    // Squared distances are compared, which saves the roots. The limit itself is excluded: for a
    // maxDistance of 2 the squared distance must be below 4. Of two equally near balls the earlier
    // in the list wins.
    float shortest = maxDistance * maxDistance;
    for (BallView* ball : _balls) {
        const float distance = glm::distance2(BallVisualCenter(*ball), worldPosition);
        if (distance >= shortest || ball->IsCoveredByCrate()) continue;
        nearest = ball;
        shortest = distance;
    }
    return nearest;
}

glm::vec2 BallLayerController::BallVisualCenter(const BallView& ball) {
    return glm::vec2(ball.HighlightTransform().WorldPosition());
}

void BallLayerController::AbsorbBall(BallView& ball, SceneObject& piece, glm::vec2 cell,
                                     std::function<void()> onAnimationComplete) {
    // Without its collider and its places in the lists, the ball can't be found here a second time
    // during the animation. It must be below the piece before AbsorbWithAnimation runs, as that
    // looks for the segment among the objects above the ball.
    ball.SetColliderState(false);
    Unregister(ball);
    UnregisterDispenserBall(ball);
    ball.Object().SetParent(piece);
    ball.AbsorbWithAnimation(cell, std::move(onAnimationComplete));
}

void BallLayerController::SetSortingLayerOnAll(SortingLayer layer) {
    for (const auto* balls : {&_balls, &_dispenserBalls})
        for (BallView* ball : *balls) ball->SetSortingLayer(layer);
}
