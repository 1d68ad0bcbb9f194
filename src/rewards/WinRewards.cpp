/*
 * Computes the prize of a win and holds at most one prize until it is collected. Collecting and
 * paying at once both go through TryConsume, which applies the modifiers and updates the debt.
 */
#include "rewards/WinRewards.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "liveops/rewards/RewardService.h"

Rewards PlainPrizeOfWin(const RewardService& rewards) {
    return rewards.GetRewardsOrNone(RewardId("lp_game_end"));
}

Rewards PrizeOfWin(const RewardService& rewards, const std::vector<IEndScreenRewardModifier*>& modifiers) {
    Rewards prize = PlainPrizeOfWin(rewards);
    // Modifiers run in list order, and each sees the changes of those before it.
    for (IEndScreenRewardModifier* modifier : modifiers) modifier->Modify(prize);
    return prize;
}

void PendingWinRewards::Mark(Prize prize) {
    // A prize still waiting is paid first, since the assignment would discard it.
    Pay();
    _prize = std::move(prize);
}

std::optional<PendingWinRewards::Prize> PendingWinRewards::TryConsume() {
    // Emptying the slot first means a second call gets nothing.
    auto prize = std::exchange(_prize, std::nullopt);
    if (!prize) return prize;
    for (IPendingWinRewardModifier* modifier : _modifiers)
        Guarded("PendingWinRewards", [&] { modifier->Modify(prize->rewards); });
    // The debt now matches the modified rewards.
    _rewardHandler.Owe(prize->debt, prize->rewards, prize->multiplier);
    return prize;
}

void PendingWinRewards::Pay() {
    const auto prize = TryConsume();
    if (!prize || prize->rewards.empty()) return;
    Guarded("PendingWinRewards", [&] {
        const auto granted = _rewardHandler.Grant(prize->rewards, prize->multiplier, prize->debt);
        if (!granted)
            Log::Error("[PendingWinRewards] {} can't be paid: {}", Describe(prize->rewards), granted.Error());
    });
}
