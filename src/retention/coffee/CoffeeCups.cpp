#include "retention/coffee/CoffeeCups.h"

#include "retention/coffee/CoffeeBreakService.h"
#include "rewards/CurrencyIds.h"

#include <algorithm>
#include <limits>

int ClampedCount(std::int64_t count) {
    return int(std::clamp<std::int64_t>(count, 0, std::numeric_limits<int>::max()));
}

static bool IsCoffeeCup(const RewardInfo& reward) {
    const auto* currency = std::get_if<CurrencyRewardInfo>(&reward);
    return currency && currency->currencyId == CurrencyIds::CoffeeCup;
}

int CountCoffeeCups(const Rewards& rewards) {
    std::int64_t count = 0;
    for (const RewardInfo& reward : rewards) {
        if (IsCoffeeCup(reward))
            count += std::get<CurrencyRewardInfo>(reward).amount;
        else if (const auto* bundle = std::get_if<BundleRewardInfo>(&reward))
            count += ClampedCount(std::int64_t(bundle->amount) * CountCoffeeCups(bundle->contents));
    }
    return ClampedCount(count);
}

void CoffeeCupRewardBridge::Initialize() {
    _granting = _rewardHandler.OnRewardGranted.Subscribe([this](const Rewards& rewards, int multiplier) {
        const int cups = ClampedCount(std::int64_t(CountCoffeeCups(rewards)) * multiplier);
        if (cups > 0) _coffee.Grant(cups);
    });
}

void CoffeeCupEndScreenRewardModifier::Modify(Rewards& rewards) {
    if (!_coffee.IsEnabled()) std::erase_if(rewards, &IsCoffeeCup);
}
