/*
 * Plays the animations that hand out rewards and settles their claim on the way. PresentAsync
 * looks up an animation for each reward, groups the rewards by its order and runs group after
 * group; MakeContext gives each reward a container, and a view if needed, for the animation to
 * work in. In a group, the animations that aren't single run together, then the single ones follow
 * one by one. ChestsAndBursts builds a ready set of animations: a chest popup for bundles and a
 * burst for other rewards.
 */
#include "shelf/rewards/RewardDisplayPresenter.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "rewards/claims/ClaimChest.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/flights/RewardFlights.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>
#include <map>

static bool Has(const RewardDisplayAnimation& animation, const std::string& id) {
    return std::ranges::find(animation.rewardIds, id) != animation.rewardIds.end();
}

const RewardDisplayAnimation* RewardDisplayView::GetAnimation(const RewardInfo& reward) const {
    const bool isBundle = std::holds_alternative<BundleRewardInfo>(reward);
    const auto shows = [&](const RewardDisplayAnimation& each) {
        return (each.takesBundles && isBundle) || Has(each, GetRewardId(reward));
    };
    // List order decides: the first animation that takes bundles or names the id wins, and
    // "default" is tried only if none does. The result points into `animations`, so it is valid
    // only as long as that list is unchanged.
    auto found = std::ranges::find_if(animations, shows);
    if (found == animations.end())
        found = std::ranges::find_if(animations, [](const auto& each) { return Has(each, "default"); });
    return found == animations.end() ? nullptr : &*found;
}

const RewardDisplayView& RewardDisplayViewLibrary::GetView(std::string_view key) const {
    const auto found = std::ranges::find(_views, key, &RewardDisplayView::key);
    if (found != _views.end()) return *found;
    if (!key.empty())
        Log::Error("[RewardDisplay] no reward display view for key '{}', falling back to the default view",
                   key);
    // Needs at least one view; the first is the default.
    return _views.front();
}

RewardDisplayAnimationContext RewardDisplayPresenter::MakeContext(const RewardInfo& reward, bool hasView) {
    SceneObject& container = Object().AddChild("Reward_" + GetRewardId(reward));
    const glm::vec2 size(_settings.view.rewardSize);
    RewardDisplayAnimationContext context{.reward = reward,
                                          .container = container.Add<UIRect>(Kit::Middle(size)),
                                          .flyTarget = RewardFlights::GetFlyTarget(reward),
                                          .settlement = _settings.settlement};
    if (hasView)
        context.view = AddRewardView(container, reward, _settings.view.rewardStyle, Kit::Middle(size));
    return context;
}

Task<> RewardDisplayPresenter::PresentAsync(Rewards rewards, CancellationToken token) {
    // Combines the caller's token with the presenter's own and is passed on to every animation.
    const CancellationSource ending{token, Token()};
    struct Shown {
        const RewardDisplayAnimation& animation;
        RewardInfo reward;
    };
    // Highest order first: the orders 0, 2 and 1 run as 2, 1, 0.
    std::map<int, std::vector<Shown>, std::greater<>> groups;
    for (const RewardInfo& reward : WithNestedBundles(std::move(rewards))) {
        // A reward without an animation is shown at once, before the first group, and its
        // container isn't destroyed here.
        if (const auto* const animation = _settings.view.GetAnimation(reward))
            groups[animation->order].push_back({*animation, reward});
        else
            MakeContext(reward, true);
    }
    const auto end = [](const RewardDisplayAnimationContext& context) {
        if (context.container) context.container->Object().Destroy();
    };
    for (const auto& [order, group] : groups) {
        // Settles with the multiplier 1 before the group starts, as no animation in it is marked
        // to do so. The burst below reads the multiplier as soon as it runs.
        if (std::ranges::none_of(group, [](const Shown& each) { return each.animation.settlesClaim; }))
            _settings.settlement->Settle(1);
        std::vector<RewardDisplayAnimationContext> together;
        std::vector<AnyTask> running;
        // All contexts are made before the first run, since the animations get references to them
        // and a growing vector could move its elements.
        for (const auto& [animation, reward] : group)
            if (!animation.isSingle) together.push_back(MakeContext(reward, animation.spawnsRewardView));
        std::size_t next = 0;
        // `next` repeats the order of the loop above: for A, a single B and C, `together` holds A
        // at 0 and C at 1.
        for (const auto& [animation, reward] : group)
            if (!animation.isSingle) running.emplace_back(animation.run(together[next++], ending.Token()));
        co_await All(std::move(running)).Wait(ending.Token());
        std::ranges::for_each(together, end);
        for (const auto& [animation, reward] : group) {
            if (!animation.isSingle) continue;
            // Made just before its turn, so that a reward doesn't show up while an earlier one is
            // still running.
            const auto context = MakeContext(reward, animation.spawnsRewardView);
            co_await animation.run(context, ending.Token());
            end(context);
        }
    }
}

RewardDisplayView ChestsAndBursts(std::string key, Navigation& navigation, RewardFlights& flights,
                                  bool offersDouble) {
    // `navigation` and `flights` are captured by reference and must outlive the returned view.
    // std::get would throw for other rewards, but GetAnimation picks this animation only for
    // bundles.
    const auto openChest = [&navigation, offersDouble](const RewardDisplayAnimationContext& context,
                                                       CancellationToken token) {
        return navigation.OpenPopupAsync(ClaimChestViewId,
                                         ClaimChest{.claim = context.settlement,
                                                    .bundle = std::get<BundleRewardInfo>(context.reward),
                                                    .offersDouble = offersDouble,
                                                    .token = std::move(token)});
    };
    const auto burst = [&flights](const RewardDisplayAnimationContext& context, const CancellationToken&) {
        return flights.Fly(context.reward, GetAmount(context.reward, context.settlement->Multiplier()),
                           context.container->ScreenPoint({0.5f, 0.5f}), FlightLooks::Burst);
    };
    // A bundle matches the first entry and so never reaches "default". Order 1 puts the chests
    // before groups of a lower order, and as single animations they open one after another.
    return {.key = std::move(key),
            .animations = {{.takesBundles = true,
                            .order = 1,
                            .isSingle = true,
                            .spawnsRewardView = false,
                            .settlesClaim = true,
                            .run = openChest},
                           {.rewardIds = {"default"}, .spawnsRewardView = false, .run = burst}}};
}
