#pragma once

#include "engine/ui/UIRect.h"
#include "events/saga/SagaMapRoad.h"
#include "ui-framework/navigation/View.h"
#include "ui-framework/navigation/ViewFlow.h"

class ContainerBuilder;
class Navigation;
class RewardClaimFlow;
class RewardHandler;
class SagaMapView;

struct SagaMapParts {
    Ref<SagaMapView> map;
};

// Shows the map. As a step of the screen's flow it advances the player after a win and opens the chests on
// the way.
class SagaMapPresenter final : public PresenterBase<SagaMapParts>, public IViewFlowStep {
public:
    // Key of the pending reward for the chest after a won level.
    static std::string DebtOfChest(int wonLevel) { return "saga_chest_" + std::to_string(wonLevel); }

    SagaMapPresenter(ViewOf<SagaMapParts>& view, SagaMapRoadBuilder& road, RewardClaimFlow& claims,
                     RewardHandler& rewardHandler, Navigation& navigation)
        : PresenterBase(view),
          _road(road),
          _claims(claims),
          _rewardHandler(rewardHandler),
          _navigation(navigation) {}

    Task<ViewFlowStepResult> ExecuteAsync(CancellationToken token) override;

private:
    void OnInitialize() override;
    void OnDispose() override;
    Task<> Advance(CancellationToken token);

    SagaMapRoadBuilder& _road;
    RewardClaimFlow& _claims;
    RewardHandler& _rewardHandler;
    Navigation& _navigation;
    std::optional<int> _wonLevel;  // after a win, until the chest behind it is claimed
};

// The first adds the map to a screen, the second registers its services.
void AddSagaMapPart(SceneObject& screen, UIRect::Settings place);
void RegisterSagaMap(ContainerBuilder& view);
