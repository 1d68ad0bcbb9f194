/*
 * Keeps the prize of a won level until the home screen claims it, or pays it directly if that
 * doesn't happen. Mark records the prize and its debt, and TryConsume hands it out once.
 */
#include "screens/home/HomeEntry.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"

void PendingWinRewards::Mark(std::vector<RewardInfo> rewards, int multiplier) {
    // Pays a prize still waiting, which the assignment below would otherwise overwrite.
    Pay();
    // Must precede the move below, which empties `rewards`.
    _rewardHandler.Owe(Debt, rewards, multiplier);
    _prize = Prize{std::move(rewards), multiplier};
}

std::optional<PendingWinRewards::Prize> PendingWinRewards::TryConsume() {
    // Emptied before the modifiers run, so a second call finds nothing and the prize can't be
    // handed out twice.
    auto prize = std::exchange(_prize, std::nullopt);
    if (prize)
        for (IPendingWinRewardModifier* modifier : _modifiers)
            Guarded("PendingWinRewards", [&] { modifier->Modify(prize->rewards); });
    return prize;
}

void PendingWinRewards::Pay() {
    const auto prize = TryConsume();
    if (!prize || prize->rewards.empty()) return;
    Guarded("PendingWinRewards", [&] {
        const auto granted = _rewardHandler.Grant(prize->rewards, prize->multiplier, Debt);
        if (!granted)
            Log::Error("[PendingWinRewards] {} can't be paid: {}", Describe(prize->rewards), granted.Error());
    });
}
