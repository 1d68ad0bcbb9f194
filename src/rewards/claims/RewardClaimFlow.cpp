/*
 * Runs a claim from payment to the last animation. ClaimAsync creates a settlement and keeps it in
 * _open while the claim runs. Without a doubling offer it pays at once; otherwise a chest pays
 * after the player's answer, or Present does after the chests. However the coroutine ends, its End
 * guard completes the settlement, and Dispose does the same for claims still open.
 */
#include "rewards/claims/RewardClaimFlow.h"

#include "engine/device/Device.h"
#include "rewards/claims/ClaimChest.h"
#include "rewards/claims/RewardClaimSettlement.h"
#include "rewards/flights/RewardFlights.h"
#include "rewards/views/RewardView.h"
#include "ui-framework/navigation/Navigation.h"

constexpr float HeapsApart = 0.21f;  // of the screen's width

Rewards WithNestedBundles(Rewards rewards) {
    // The size is read anew each round, so appended bundles are searched too. A bundle A holding
    // B, which holds C, followed by coins, gives A, coins, B, C.
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const auto* const outer = std::get_if<BundleRewardInfo>(&rewards[i]);
        if (!outer) continue;
        // Iterates over a copy, because push_back may reallocate the vector and leave outer
        // dangling.
        for (const RewardInfo& inner : Rewards(outer->contents))
            if (std::holds_alternative<BundleRewardInfo>(inner)) rewards.push_back(inner);
    }
    return rewards;
}

Task<> RewardClaimFlow::ClaimAsync(Rewards rewards, RewardClaimParams params, CancellationToken token) {
    if (rewards.empty() || params.multiplier < 1) co_return;
    const auto claim =
        std::make_shared<RewardClaimSettlement>(rewards, params.multiplier, params.debt, _rewardHandler);
    _open.push_back(claim);
    // The destructor also runs on an exception or cancellation, so a claim can't stay unpaid or
    // keep its counters held back.
    struct End {
        RewardClaimFlow& flow;
        std::shared_ptr<RewardClaimSettlement> claim;
        ~End() {
            std::erase(flow._open, claim);
            claim->Complete();
        }
    };
    const End end{*this, claim};
    // If the grant fails, no animation is shown for rewards the player didn't get.
    if (!params.offersDouble && !claim->Settle(1)) co_return;
    // Polls for the end instead of awaiting the task, so its failure doesn't reach this claim.
    co_await Until([before = params.showAfter] { return before.IsOver(); }, token);
    co_await Present(claim, std::move(rewards), std::move(params), std::move(token));
}

// Chests are opened one after another; then all other rewards fly together.
Task<> RewardClaimFlow::Present(std::shared_ptr<RewardClaimSettlement> claim, Rewards rewards,
                                RewardClaimParams params, CancellationToken token) {
    for (const RewardInfo& reward : WithNestedBundles(rewards)) {
        const auto* const bundle = std::get_if<BundleRewardInfo>(&reward);
        if (!bundle) continue;
        co_await _navigation.OpenPopupAsync(ClaimChestViewId, ClaimChest{.claim = claim,
                                                                         .bundle = *bundle,
                                                                         .offersDouble = params.offersDouble,
                                                                         .placement = params.placement,
                                                                         .token = token});
        // A cancelled token closes the chest, and without this check the next one would open.
        token.ThrowIfCancelled();
    }
    // Pays if no chest has, for example when doubling was offered but there are no bundles.
    // Otherwise it changes nothing.
    claim->Settle(1);
    if (_flights.IsDestroyed()) co_return;  // the scene has ended in the meantime
    std::vector<AnyTask> flights;
    // Must precede the centring below, which counts only the rewards that fly.
    std::erase_if(rewards, [](const RewardInfo& reward) {
        return !std::holds_alternative<CurrencyRewardInfo>(reward);
    });
    const glm::vec2 screen = Device::Get().ScreenSize();
    const float apart = HeapsApart * screen.x;
    const glm::vec2 middle = screen * glm::vec2(0.5f, 0.547f);
    // With three rewards on a screen 1000 pixels wide, the heaps are 210 apart and start at x =
    // 290, 500 and 710.
    glm::vec2 from = params.from.value_or(middle - glm::vec2((float(rewards.size()) - 1) / 2 * apart, 0));
    for (const RewardInfo& reward : rewards) {
        flights.emplace_back(
            _flights.Fly(reward, GetAmount(reward, claim->Multiplier()), from, FlightLooks::Burst));
        from.x += apart;
    }
    co_await All(std::move(flights)).Wait(token);
}

void RewardClaimFlow::Dispose() {
    // The list is emptied first. A coroutine that ends later finds nothing to erase, and its
    // second Complete has no effect.
    for (const auto& claim : std::exchange(_open, {})) claim->Complete();
}
