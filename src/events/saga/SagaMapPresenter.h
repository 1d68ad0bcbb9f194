#pragma once

#include "engine/ui/UIRect.h"
#include "events/saga/SagaMapRoad.h"
#include "ui-framework/navigation/View.h"
#include "ui-framework/navigation/ViewFlow.h"

class ContainerBuilder;
class RewardClaimFlow;
class SagaMapView;

struct SagaMapParts {
    Ref<SagaMapView> map;
};

// Shows the road on its screen. As a step of that screen's flow it moves the player on after a win, through
// the chests on his way.
class SagaMapPresenter final : public Presenter<SagaMapParts>, public IViewFlowStep {
public:
    // The name under which the chest after a won level is owed.
    static std::string DebtOfChest(int wonLevel) { return "saga_chest_" + std::to_string(wonLevel); }

    SagaMapPresenter(ViewOf<SagaMapParts>& view, SagaMapRoadBuilder& road, RewardClaimFlow& claims)
        : Presenter(view), _road(road), _claims(claims) {}

    Task<Next> ExecuteAsync(CancellationToken token) override;

private:
    void OnOpened() override;
    Task<> Advance(CancellationToken token);

    SagaMapRoadBuilder& _road;
    RewardClaimFlow& _claims;
    bool _isAdvancing = false;
};

// For the template and for the services of a screen with a map.
void AddSagaMapPart(SceneObject& screen, UIRect::Settings place);
void InstallSagaMap(ContainerBuilder& view);
