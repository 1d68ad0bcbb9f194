#pragma once

#include "app/level-end/GameEndSteps.h"
#include "framework/app/IInitializableService.h"
#include "retention/bonus/BeginnerBonusService.h"

// Starts the beginner bonus once it is unlocked: at game start or after a won level.
class BeginnerBonusUnlockEndGameStep final : public IInitializableService, public IGameEndProcessStep {
public:
    explicit BeginnerBonusUnlockEndGameStep(BeginnerBonusService& bonus) : _bonus(bonus) {}

    void Initialize() override { _bonus.StartIfUnlocked(); }
    void Process(const GameEndCommand&) override { _bonus.StartIfUnlocked(); }

private:
    BeginnerBonusService& _bonus;
};
