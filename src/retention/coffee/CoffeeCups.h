#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "rewards/RewardHandler.h"
#include "rewards/WinRewards.h"

class CoffeeBreakService;

// Turns granted cup rewards into coffees for the break.
class CoffeeCupRewardBridge final : public IInitializable, public EventListener {
public:
    CoffeeCupRewardBridge(RewardHandler& rewardHandler, CoffeeBreakService& coffee)
        : _rewardHandler(rewardHandler), _coffee(coffee) {}

    void Initialize() override;

private:
    RewardHandler& _rewardHandler;
    CoffeeBreakService& _coffee;
};

// Hides cups in the rewards of a win while the feature is off.
class CoffeeCupEndScreenRewardModifier final : public IEndScreenRewardModifier {
public:
    explicit CoffeeCupEndScreenRewardModifier(CoffeeBreakService& coffee) : _coffee(coffee) {}

    void Modify(Rewards& rewards) override;

private:
    CoffeeBreakService& _coffee;
};
