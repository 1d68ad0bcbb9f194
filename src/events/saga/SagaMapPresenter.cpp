/*
 * Renders the saga road and, after a win, moves the player along it and claims the chest on the
 * way. `_wonLevel` links the steps: OnInitialize sets it if the road is advancing, Advance clears
 * it just before claiming, and OnDispose grants the chest's rewards if it is still set.
 */
#include "events/saga/SagaMapPresenter.h"

#include "engine/core/Attempt.h"
#include "engine/core/Log.h"
#include "events/saga/SagaMapView.h"
#include "rewards/RewardHandler.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "ui-framework/navigation/Navigation.h"

void SagaMapPresenter::OnInitialize() {
    SagaMapRoad road = _road.Build();
    // Read before the road is moved into the view. While advancing, the current node is still that
    // of the won level.
    if (road.isAdvancing) _wonLevel = road.nodes.at(std::size_t(road.current)).levelNumber;
    View().map->Render(std::move(road));
}

// The player may leave before the map has come to the chest.
void SagaMapPresenter::OnDispose() {
    if (!_wonLevel) return;
    const Rewards rewards = _road.RewardsAfter(*_wonLevel);
    if (const auto paid = _rewardHandler.Grant(rewards, 1, DebtOfChest(*_wonLevel)); !paid)
        Log::Error("[SagaMapPresenter] {} can't be paid: {}", Describe(rewards), paid.Error());
}

Task<ViewFlowStepResult> SagaMapPresenter::ExecuteAsync(CancellationToken token) {
    if (_wonLevel) co_await Attempt("SagaMapPresenter", Advance(std::move(token)));
    co_return ViewFlowStepResult::Continue;
}

Task<> SagaMapPresenter::Advance(CancellationToken token) {
    SagaMapView& map = *View().map;
    while (map.CanAdvance()) {
        co_await _navigation.WaitForPopups(token);
        co_await map.Advance(token);
        // Without a chest the first step already reaches the next level. With one, the loop goes
        // round again to leave the chest.
        if (map.Current().kind != SagaMapNodeKind::Reward) break;
        co_await _navigation.WaitForPopups(token);
        co_await Attempt("SagaMapPresenter", map.OpenChest(token));
        const int level = map.Current().levelNumber;
        // From here the claim is responsible for the reward; if this stayed set, OnDispose would
        // grant it too.
        _wonLevel.reset();
        co_await Attempt(
            "SagaMapPresenter",
            _claims.ClaimAsync(
                _road.RewardsAfter(level),
                {.offersDouble = true, .placement = "saga_chest_2x", .debt = DebtOfChest(level)}, token));
    }
}

void AddSagaMapPart(SceneObject& screen, UIRect::Settings place) {
    SagaMapView& map = AddSagaMap(screen, place);
    map.Object().Add<ViewOf<SagaMapParts>>({.map = map});
}

void RegisterSagaMap(ContainerBuilder& view) {
    AddPresenter<SagaMapParts, SagaMapPresenter>(view).As<IPresenter, IViewFlowStep>();
}
