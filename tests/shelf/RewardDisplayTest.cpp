/*
 * Checks how claimed rewards are presented and paid. A RewardDisplayPresenter plays the animations
 * of its view for the rewards in a fan, while a RewardClaimSettlement pays the claim, at the
 * latest before the first animation if none of them is to settle it. The other tests run the
 * game's own view up to the balance, and check how a RewardLibrary picks a view by style and
 * asset.
 */
#include "core-play/BoardRun.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"
#include "rewards/chests/FanLayout.h"
#include "rewards/claims/RewardClaimSettlement.h"
#include "rewards/flights/RewardFlights.h"
#include "shelf/rewards/RewardDisplayPresenter.h"
#include "shelf/rewards/RewardLibrary.h"

#include <gtest/gtest.h>

namespace {

const RewardInfo Coins = CurrencyRewardInfo{CurrencyIds::Coins, "coins", 10};
const RewardInfo Magnet = CurrencyRewardInfo{CurrencyIds::Magnet, "pu_magnet", 1};
const RewardInfo Hook = CurrencyRewardInfo{CurrencyIds::Hook, "pu_hook", 1};
// A bundle within a bundle: opening Outer yields coins and Inner, and opening Inner yields a hook.
const RewardInfo Inner = BundleRewardInfo{BundleId("inner"), "box", 1, {Hook}};
const RewardInfo Outer = BundleRewardInfo{BundleId("outer"), "saga_2", 1, {Coins, Inner}};

class DisplayRun : public BoardRun {
public:
    DisplayRun() : BoardRun("v1;g=4,1;p=1:RE1@0,0;b=RE@3,0") {}

    // Builds a new canvas, fan and claim at each call, so one run can show several claims in turn.
    // The claim exists before the presenter, which receives it in its settings.
    RewardDisplayPresenter& Show(RewardDisplayView view, const Rewards& rewards) {
        SceneObject& canvas = controller->Object().AddChild("Claim");
        canvas.Add<Canvas>({.order = int(ViewLayer::Reward)});
        SceneObject& fan = canvas.AddChild("Rewards");
        fan.Add<FanLayout>({.rect{.size{1000, 600}}});
        settlement = std::make_shared<RewardClaimSettlement>(rewards, 1, "", Get<RewardHandler>());
        return fan.Add<RewardDisplayPresenter>({.view = std::move(view), .settlement = settlement});
    }

    // The claim of the latest Show, shared with its presenter.
    std::shared_ptr<RewardClaimSettlement> settlement;
};

// Notes when it begins and ends, and whether the claim was paid before.
Task<> Play(std::string* told, RewardDisplayAnimationContext context) {
    *told += fmt::format("+{}{} ", GetRewardId(context.reward), context.settlement->IsSettled() ? "" : "?");
    // The pause makes overlaps visible: animations that run together write both their beginnings
    // before the first end.
    co_await UnscaledSeconds(0.2);
    *told += fmt::format("-{} ", GetRewardId(context.reward));
}

}  // namespace

TEST(RewardDisplay, PlaysAnimationsInTheirOrder) {
    DisplayRun run;
    std::string told;
    // This lambda is no coroutine itself. It passes the context to Play by value, and Play keeps
    // that copy across its wait, when a reference might no longer be valid.
    const auto play = [&](const RewardDisplayAnimationContext& context, const CancellationToken&) {
        return Play(&told, context);
    };
    struct Case {
        RewardDisplayView view;
        std::string told;
        int left;  // rewards that stay
    };
    const RewardDisplayAnimation all{.rewardIds = {"default"}, .run = play};
    const RewardDisplayAnimation magnet{.rewardIds = {"pu_magnet"}, .isSingle = true, .run = play};
    const RewardDisplayAnimation chests{
        .takesBundles = true, .order = 5, .isSingle = true, .settlesClaim = true, .run = play};
    // In the first case the chests open one by one and the claim is settled after them, so hook
    // and coins have no question mark. These two run together, the single magnet after them. In
    // the second case no animation settles the claim, so it is paid before the magnet plays, and
    // the hook, the coins and both bundles stay: 4.
    for (const Case& each : {Case{{.animations = {all, magnet, chests}},
                                  "+outer? -outer +inner? -inner +pu_hook +coins -pu_hook -coins "
                                  "+pu_magnet -pu_magnet ",
                                  0},
                             {{.animations = {magnet}}, "+pu_magnet -pu_magnet ", 4}}) {
        told.clear();
        const Rewards rewards{Magnet, Hook, Coins, Outer};
        auto& presenter = run.Show(each.view, rewards);
        // Presenting has only begun when this returns; the frames run below carry it on to its
        // end.
        const Task<> shown = presenter.PresentAsync(rewards, {});
        EXPECT_TRUE(run.stage.RunUntil([&] { return shown.IsOver(); }));
        EXPECT_EQ(told, each.told);
        EXPECT_EQ(presenter.Object().ChildCount(), each.left);
        run.stage.SavePicture(fmt::format("reward-display-{}", each.left));
    }
}

TEST(RewardDisplay, ShowsAClaimAsTheGameDoes) {
    DisplayRun run;
    const std::int64_t before = run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins);
    const RewardDisplayViewLibrary views(
        {ChestsAndBursts("", run.Get<Navigation>(), run.Get<RewardFlights>(), false)});
    // The key "2x" isn't in the library, so the view with the empty key is used and an error is
    // logged.
    run.stage.ExpectError("no reward display view for key '2x', falling back to the default view");
    const Task<> shown = run.Show(views.GetView("2x"), {Coins, Outer}).PresentAsync({Coins, Outer}, {});
    // One tap for the outer chest and one for the bundle inside it.
    for (int chest = 0; chest < 2; ++chest)
        EXPECT_TRUE(run.stage.RunUntil([&] { return run.TapText("tap_to_claim"); }));
    EXPECT_TRUE(run.stage.RunUntil([&] { return shown.IsOver(); }));
    // Ten coins are claimed directly and ten more lie in the outer bundle.
    EXPECT_EQ(run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), before + 20);
}

TEST(RewardLibrary, ChoosesByStyleAndThenByAsset) {
    DisplayRun run;
    SceneObject& canvas = run.controller->Object().AddChild("Rewards");
    canvas.Add<Canvas>();
    // Makes a factory that names its view after the style it was built for, so the name tells
    // which entry was chosen. The style is captured by value because the factory outlives this
    // call.
    const auto in = [](RewardStyle style) {
        return [style](SceneObject& parent, const RewardInfo& reward, UIRect::Settings place) -> RewardView& {
            RewardView& view = AddRewardView(parent, reward, style, place);
            view.Object().SetName(style == RewardStyle::Default ? "plain" : "grand");
            return view;
        };
    };
    const auto plain = in(RewardStyle::Default), grand = in(RewardStyle::Grande);
    // The first set has no style and serves as the default. The hook is missing from the second
    // one on purpose.
    const RewardLibrary library({{.currencyRewards = {{"coins", plain}, {"pu_hook", plain}}},
                                 {.style = "grande", .currencyRewards = {{"coins", grand}}}});
    struct Case {
        RewardInfo reward;
        const char *style, *view;
    };
    // Styles are compared without case and surrounding blanks. An unknown style and a style
    // without the asset both lead to the default set.
    for (const Case& each : {Case{Coins, "", "plain"},
                             {Coins, " Grande ", "grand"},
                             {Hook, "grande", "plain"},
                             {Coins, "unknown", "plain"}}) {
        const auto* view = library.Create(canvas, each.reward, each.style, {});
        ASSERT_TRUE(view) << each.style;
        EXPECT_EQ(view->Object().Name(), each.view) << each.style;
    }
    // Falling back is worth a message, but an asset that the default set lacks, too, is an error
    // and yields no view.
    EXPECT_TRUE(run.stage.HasLogged("no 'grande' entry for AssetId 'pu_hook', falling back to 'default'"));
    run.stage.ExpectError("no reward entry for AssetId 'box' with style 'grande'");
    EXPECT_FALSE(library.Create(canvas, Inner, "grande", {}));
}
