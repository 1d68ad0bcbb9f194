#pragma once

#include "ads-analytics/AdsManager.h"
#include "app/level-end/GameEndSteps.h"
#include "engine/core/Kept.h"

// Shows an interstitial between the last piece and the stars, if the sheet "AdsConfig" enables this
// placement.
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
