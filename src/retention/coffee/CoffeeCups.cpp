/*
 * Credits granted cup rewards to the coffee break, and strips them from a win's rewards while the
 * feature is off.
 */
#include "retention/coffee/CoffeeCups.h"

#include "engine/core/ClampedCount.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "rewards/CurrencyIds.h"

void CoffeeCupRewardBridge::Initialize() {
    Listen(_rewardHandler.OnRewardGranted, [this](const Rewards& rewards, int multiplier) {
        const std::int64_t cups = AmountIn(rewards, CurrencyIds::CoffeeCup);
        // The product is formed in 64 bits before ClampedCount() narrows it, so a large multiplier
        // can't overflow an int here.
        if (cups > 0) _coffee.Grant(ClampedCount(cups * multiplier));
    });
}

void CoffeeCupEndScreenRewardModifier::Modify(Rewards& rewards) {
    if (_coffee.IsEnabled()) return;
    std::erase_if(rewards, [](const RewardInfo& reward) {
        const auto* currency = std::get_if<CurrencyRewardInfo>(&reward);
        return currency && currency->currencyId == CurrencyIds::CoffeeCup;
    });
}
