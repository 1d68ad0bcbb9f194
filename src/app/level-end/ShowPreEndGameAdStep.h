#pragma once

#include "ads-analytics/AdsManager.h"
#include "app/level-end/GameEndSteps.h"
#include "engine/core/Kept.h"

// A chance for an ad between the last piece and the stars. The sheet "AdsConfig" names the places that have
// one; as long as this isn't among them, the stars come at once.
class ShowPreEndGameAdStep final : public IGameEndFlowStep, public Kept {
public:
    explicit ShowPreEndGameAdStep(AdsManager& ads) : _ads(ads) {}

    Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand) override {
        co_await _ads.ShowInterstitial("pre_end_game");
        co_return GameEndFlowStepResult();
    }

private:
    AdsManager& _ads;
};
