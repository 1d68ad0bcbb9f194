/*
 * Pays a claim once and keeps the counters from showing the new balance too early. Settle fixes
 * the bonus, holds back the expected totals and then grants; Complete settles if needed and
 * releases the counters.
 */
#include "rewards/claims/RewardClaimSettlement.h"

#include "engine/core/ClampedCount.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "rewards/flights/RewardFlights.h"
#include "rewards/views/RewardView.h"

#include <algorithm>

bool RewardClaimSettlement::Settle(int bonus) {
    // The flag is set before anything else, so a repeated or nested call returns the stored result
    // without paying again.
    if (std::exchange(_isSettled, true)) return _isGranted;
    _bonus = std::max(bonus, 1);
    const std::int64_t times = std::int64_t(_multiplier) * _bonus;
    // Has to come before the grant, or the counters would jump to the new balance before any icon
    // arrives.
    HoldCounters();
    // May run in a destructor, so no exception may escape.
    Guarded("RewardClaim", [&] {
        const auto granted = _rewardHandler.Grant(_rewards, ClampedCount(times), _debt);
        _isGranted = granted.IsSuccess();
        if (!granted) Log::Error("[RewardClaim] {} can't be paid: {}", Describe(_rewards), granted.Error());
    });
    return _isGranted;
}

void RewardClaimSettlement::Complete() {
    Settle(1);
    for (const auto& counter : std::exchange(_heldCounters, {}))
        if (counter) counter->CompleteCollect();
}

// Sums per counter, because BeginCollect keeps the larger amount instead of adding. At times 2, 50
// coins and a bundle of amount 2 with 80 coins each give 100 + 320 = 420 in a single call.
static void AddTotals(const Rewards& rewards, std::int64_t times,
                      std::vector<std::pair<Ref<IRewardCounter>, std::int64_t>>& totals) {
    for (const RewardInfo& reward : rewards) {
        if (const auto* bundle = std::get_if<BundleRewardInfo>(&reward)) {
            AddTotals(bundle->contents, times * bundle->amount, totals);
            continue;
        }
        const auto counter = RewardFlights::ResolveCounter(RewardFlights::GetFlyTarget(reward));
        if (!counter || GetAmount(reward) < 1) continue;
        auto total = std::ranges::find_if(totals, [&](const auto& each) { return each.first == counter; });
        if (total == totals.end()) total = totals.emplace(totals.end(), counter, 0);
        total->second += times * GetAmount(reward);
    }
}

void RewardClaimSettlement::HoldCounters() {
    std::vector<std::pair<Ref<IRewardCounter>, std::int64_t>> totals;
    AddTotals(_rewards, std::int64_t(_multiplier) * _bonus, totals);
    for (const auto& [counter, total] : totals) {
        counter->BeginCollect(ClampedCount(total));
        _heldCounters.push_back(counter);
    }
}
