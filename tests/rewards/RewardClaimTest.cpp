/*
 * Runs reward claims, chests, vibrations, level chests and the transfer of old balances, and
 * checks what is paid and when each task ends. Many tests start a task, let the stage run for a
 * fixed time and tap by text, because animations only move while frames pass. ClaimAsync owes its
 * rewards from the start and pays them once, whether the player taps through, the claim is
 * cancelled or the program restarts. The waiting times are fitted to the animations, so longer
 * animations can fail a test although the payment is still right.
 */
#include "core-play/BoardRun.h"
#include "engine/core/Cancellation.h"
#include "engine/device/Preferences.h"
#include "engine/ui/UIText.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "framework/haptics/IHapticsService.h"
#include "liveops/rewards/RewardService.h"
#include "outside/ads/TestAds.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/chests/ChestOverlay.h"
#include "rewards/chests/ChestStage.h"
#include "rewards/chests/LevelChestProgressService.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/flights/BundleRewardFlyout.h"
#include "rewards/flights/RewardFlights.h"
#include "rewards/views/RewardCollectionContainer.h"
#include "rewards/views/RewardViewClaimAnimation.h"
#include "ui-framework/kit/Kit.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

const RewardInfo TenCoins = CurrencyRewardInfo{CurrencyIds::Coins, "coins", 10};
// Holds 80 coins and a hook. Claimed together with TenCoins it gives the 90 coins expected below.
const RewardInfo Chest = BundleRewardInfo{BundleId("saga_2"),
                                          "saga_2",
                                          1,
                                          {CurrencyRewardInfo{CurrencyIds::Coins, "coins", 80},
                                           CurrencyRewardInfo{CurrencyIds::Hook, "pu_hook", 1}}};

class ClaimRun : public BoardRun {
public:
    ClaimRun() : BoardRun("v1;g=4,1;p=1:RE1@0,0;b=RE@3,0") {}

    std::int64_t Coins() { return Get<CurrencyService>().GetBalance(CurrencyIds::Coins); }
};

}  // namespace

TEST(RewardClaim, PaysOnceWheneverItIsLeft) {
    for (const bool offersDouble : {false, true})
        for (const double after : {0.0, 0.1, 1.0, 2.5, 4.0}) {
            ClaimRun run;
            const std::int64_t before = run.Coins();
            CancellationSource leaving;
            const Task<> claim = run.Get<RewardClaimFlow>().ClaimAsync(
                {TenCoins, Chest}, {.offersDouble = offersDouble}, leaving.Token());
            run.stage.Run(after);
            leaving.Cancel();
            run.stage.Run(0.3);
            EXPECT_TRUE(claim.IsOver()) << after;
            EXPECT_EQ(run.Coins(), before + 90) << after;
            run.stage.Run(1);
            EXPECT_EQ(run.Coins(), before + 90) << after;
        }
}

TEST(RewardClaim, ClosingTheProgramPaysToo) {
    ClaimRun run;
    const std::int64_t before = run.Coins();
    run.Get<RewardClaimFlow>().ClaimAsync({Chest}, {.offersDouble = true}).Forget();
    run.stage.Run(1);
    // Nothing is paid yet, so the 80 coins after the restart can only come from the claim that was
    // left open.
    EXPECT_EQ(run.Coins(), before);
    run.Restart();
    EXPECT_EQ(run.Coins(), before + 80);
}

TEST(RewardClaim, AChestOpensAndItsContentsFlyToTheirCounters) {
    ClaimRun run;
    const std::int64_t before = run.Coins();
    const Task<> claim = run.Get<RewardClaimFlow>().ClaimAsync({Chest});
    for (int i = 0; i < 16; ++i) {
        run.stage.Run(0.4);
        run.stage.SavePicture(fmt::format("claim-{:02}", i));
        if (i == 10) run.stage.Tap({540, 1000});
    }
    run.stage.Run(3);
    EXPECT_TRUE(claim.IsOver());
    EXPECT_EQ(run.Coins(), before + 80);
}

// One ad doubles the whole claim, so the second chest doesn't offer it again.
TEST(RewardClaim, OffersToDoubleOnce) {
    ClaimRun run;
    TestAds::Get() = {.fills = true, .closesAfterSeconds = 6};
    run.stage.Run(1);
    const std::int64_t before = run.Coins();
    run.Get<RewardClaimFlow>().ClaimAsync({Chest, Chest}, {.offersDouble = true}).Forget();
    // The condition itself taps, so the button is hit as soon as it can be found. That tap must be
    // ignored: the seven seconds that follow would be enough for the six-second ad.
    ASSERT_TRUE(run.stage.RunUntil([&] { return run.TapText("x2"); }));
    run.stage.Run(7);
    EXPECT_EQ(run.Coins(), before) << "a tap as the button appears was meant for the chest";
    run.TapText("x2");
    run.stage.Run(7);
    // 2 chests * 80 coins * 2 = 320, paid before the second chest is opened. Opening that one
    // leads to "tap_to_claim" and adds no coins.
    EXPECT_EQ(run.Coins(), before + 320);
    run.stage.RunUntil([&] { return run.TapText("tap_to_open"); });
    EXPECT_TRUE(run.stage.RunUntil([&] { return run.TapText("tap_to_claim"); }));
    run.stage.Run(3);
    EXPECT_EQ(run.Coins(), before + 320);
}

TEST(RewardClaim, ATapOnlyClaimsTheUppermostChest) {
    ClaimRun run;
    auto& claims = run.Get<RewardClaimFlow>();
    // The two claims start from left to right, so upper comes later and lies on top.
    const Task<> lower = claims.ClaimAsync({Chest}), upper = claims.ClaimAsync({Chest});
    run.stage.Run(4);
    EXPECT_TRUE(run.TapText("tap_to_claim"));
    EXPECT_TRUE(run.stage.RunUntil([&] { return upper.IsOver(); }));
    run.stage.Run(2);
    EXPECT_FALSE(lower.IsOver()) << "the player sees it only now";
    EXPECT_TRUE(run.TapText("tap_to_claim"));
    EXPECT_TRUE(run.stage.RunUntil([&] { return lower.IsOver(); }));
}

TEST(ChestStage, PlaysItsOptionalVibrations) {
    struct Vibrator final : IHapticsService {
        bool IsAvailable() override { return true; }
        // Writes the type as a digit, so that felt reads like the tracks of the effects that were
        // played.
        void Play(HapticType type) override { felt += std::to_string(int(type) + 1); }
        std::string felt;
    } vibrator;
    // vibrator is declared above run and so outlives the container that uses it.
    BoardRun run([&](ContainerBuilder& services) { services.AddExisting(vibrator).As<IHapticsService>(); });
    const HapticEffect subtle{.track = "1"}, normal{.track = "2"}, strong{.track = "3"};
    SceneObject& canvas = run.controller->Object().AddChild("Chest");
    canvas.Add<Canvas>({.order = int(ViewLayer::Reward)});
    ChestStage& stage =
        AddChestStage(canvas, {.hop = &subtle, .open = &strong, .reward = &normal, .burst = &strong});
    // The exchange empties felt, so each text holds only the vibrations since the previous call.
    const auto feel = [&](const Task<>& task) {
        EXPECT_TRUE(run.stage.RunUntil([&] { return task.IsOver(); }));
        return std::exchange(vibrator.felt, {});
    };
    EXPECT_EQ(feel(stage.BringChest({})), "11");
    EXPECT_EQ(feel(stage.BurstOpen({})), "3");
    EXPECT_EQ(feel(stage.ThrowOut({TenCoins, TenCoins, TenCoins}, RewardStyle::Default, 240, {})), "222");
    EXPECT_EQ(feel(stage.SwellRewards({})), "3");
    const FlightLook look{.appearHaptic = &subtle, .arriveHaptic = &normal};
    // Four pieces fly, and all four appear before the first one arrives.
    EXPECT_EQ(feel(run.Get<RewardFlights>().Fly(TenCoins, 4, {500, 900}, look)), "11112222");
    const Ref<UIRect> box = canvas.AddChild("Box").Add<UIRect>({.size{100, 100}});
    EXPECT_EQ(feel(PlayBundleFlyout(std::get<BundleRewardInfo>(Chest), box, {}, &normal)), "22");
}

TEST(RewardClaim, AnEmptyChestNeedsNoTap) {
    ClaimRun run;
    const RewardInfo empty = BundleRewardInfo{BundleId("none"), "saga_1", 1, {}};
    const Task<> claim = run.Get<RewardClaimFlow>().ClaimAsync({empty}, {.offersDouble = true});
    // No tap is made in these four seconds, and the offer to double nothing must not hold the
    // claim up either.
    EXPECT_TRUE(run.stage.RunUntil([&] { return claim.IsOver(); }, 4));
}

// Which may be of the other kind.
TEST(ChestOverlay, GivesWayToTheNextOne) {
    ClaimRun run;
    auto& views = run.Get<Navigation>();
    // A popup that opens ends the chest before it within a tenth of a second and without a tap,
    // even when the new one has another view id. Only the third is closed by the player.
    const Task<> first = views.OpenPopupAsync(ChestOverlayViewId, ChestOverlay{.rewards = {TenCoins}});
    run.stage.Run(1);
    const Task<> second = views.OpenPopupAsync(ChestOverlayViewId, ChestOverlay{.rewards = {TenCoins}});
    run.stage.Run(0.1);
    EXPECT_TRUE(first.IsOver());
    EXPECT_FALSE(second.IsOver());
    run.stage.Run(1);
    const Task<> third =
        views.OpenPopupAsync(SeasonMilestoneViewId, SeasonPassPresentationContext{.rewards = {TenCoins}});
    run.stage.Run(0.1);
    EXPECT_TRUE(second.IsOver());
    run.stage.Run(3);
    EXPECT_TRUE(run.TapText("tap_to_continue"));
    run.stage.Run(1.5);
    EXPECT_TRUE(third.IsOver());
}

TEST(ChestOverlay, CanOpenByItself) {
    ClaimRun run;
    // opensByItself saves the tap that opens the chest, but not the one that closes the overlay.
    const Task<> shown = run.Get<Navigation>().OpenPopupAsync(
        ChestOverlayViewId, ChestOverlay{.rewards = {TenCoins, TenCoins}, .opensByItself = true});
    run.stage.Run(3);
    run.stage.SavePicture("chest-by-itself");
    ASSERT_TRUE(run.TapText("tap_to_continue")) << "the only tap that it needs";
    run.stage.Run(1.5);
    EXPECT_TRUE(shown.IsOver());
}

TEST(SeasonMilestone, CanTurnIntoAnotherReward) {
    ClaimRun run;
    const Task<> shown = run.Get<Navigation>().OpenPopupAsync(
        SeasonMilestoneViewId, SeasonPassPresentationContext{.rewards = {TenCoins}, .turnsInto = {Chest}});
    run.stage.Run(1);
    run.stage.SavePicture("milestone");
    run.stage.Run(1);
    // Two seconds have passed and the coins have given way to the chest, so one view is left and
    // not two.
    const auto rewards = Scenes::Get().FindAll<RewardView>();
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(rewards.front()->Object().Name(), "Reward_saga_2");
    EXPECT_TRUE(run.TapText("tap_to_continue"));
    run.stage.Run(1.5);
    EXPECT_TRUE(shown.IsOver());
}

TEST(LevelChest, OpensAfterTenWins) {
    ClaimRun run;
    auto& chest = run.Get<LevelChestProgressService>();
    struct Case {
        int stored, after;
        std::size_t opened;
    };
    // Ten wins open a chest: 25 + 1 = 26 gives two and leaves 6. A negative count is taken as 0,
    // so one win makes 1. 2,000,000,001 wins would be 200,000,000 chests; only ten are granted,
    // but the remainder of 1 is kept.
    for (const Case& each : {Case{3, 4, 0}, {9, 0, 1}, {25, 6, 2}, {-4, 1, 0}, {2'000'000'000, 1, 10}}) {
        chest.SetCurrentChestLevels(each.stored);
        const LevelChestScreenModel model = chest.ProcessWin(12);
        EXPECT_EQ(model.progressFinal, each.after);
        EXPECT_EQ(model.grantedRewardIds.size(), each.opened);
        EXPECT_EQ(model.openedThisWin, each.opened > 0);
        EXPECT_EQ(chest.CurrentChestLevels(), each.after);
    }
}

TEST(LevelChest, MayNeedMoreWinsThanItUsuallyStores) {
    ClaimRun run;
    LevelChestProgressService chest({.requiredAmountToOpen = 150}, run.Get<RewardHandler>(),
                                    run.Get<RewardService>());
    // 148 + 1 = 149 is one short of 150 and the next win opens the chest, so a stored count of
    // this size must not be cut.
    chest.SetCurrentChestLevels(148);
    EXPECT_FALSE(chest.ProcessWin(148).openedThisWin);
    EXPECT_TRUE(chest.ProcessWin(149).openedThisWin);
}

TEST(RewardView, CountsUpToMultiplesOfItsOwnAmount) {
    ClaimRun run;
    SceneObject& canvas = run.controller->Object().AddChild("Rewards");
    canvas.Add<Canvas>();
    auto& rewards = canvas.Add<RewardCollectionContainer>();
    constexpr int Most = std::numeric_limits<int>::max();
    // The second amount is one below the largest int, so its multiples have to stop at that limit
    // instead of overflowing.
    rewards.Show({TenCoins, CurrencyRewardInfo{CurrencyIds::Coins, "coins", Most - 1}}, RewardStyle::Default,
                 {.size = 200, .step = 300});
    const auto shown = [&](std::size_t view) {
        return rewards.Views()[view]->Object().FindBelow<UIText>(true)->Text();
    };
    const Task<> first = rewards.AnimateMultiplyRewardsAsync(2);
    run.stage.Run(0.5);
    // Starts while the first one is still counting and cancels it. The factor applies to the
    // view's own 10, so the result is 30 and not 60.
    const Task<> second = rewards.AnimateMultiplyRewardsAsync(3);
    run.stage.Run(2);
    EXPECT_TRUE(first.IsCancelled());
    EXPECT_TRUE(second.IsOver() && !second.IsCancelled());
    EXPECT_EQ(shown(0), "X30");
    EXPECT_EQ(shown(1), fmt::format("X{}", Most));
    rewards.Views()[0]->SetInitialState();
    EXPECT_EQ(shown(0), "X10");

    const Task<> collecting = rewards.AnimateCollectRewardsAsync();
    run.stage.Run(0.8);
    EXPECT_FALSE(collecting.IsOver());
    EXPECT_TRUE(run.stage.RunUntil([&] { return collecting.IsOver(); }, 3));
    rewards.Dispose();
    EXPECT_TRUE(rewards.Views().empty());
}

TEST(RewardViewClaimAnimation, LetsACopyRiseAndFade) {
    Stage stage;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    SceneObject& slot = canvas.AddChild("Slot");
    auto& list = slot.Add<UIRect>(Kit::Middle({400, 400}, {0, 300}));
    auto& view = AddRewardView(slot, SomeReward(), RewardStyle::Default, Kit::At({80, 320}, {150, 150}));
    stage.Frame();
    PlayClaimAnimation(view, list);
    stage.Frame();
    // Child 0 is the view itself and child 1 the copy. The tolerance is wider for y than for x,
    // because the copy rises and a frame has already passed.
    SceneObject& copy = slot.Child(1);
    EXPECT_NEAR(copy.Position().x, view.Object().Position().x, 0.01);
    EXPECT_NEAR(copy.Position().y, view.Object().Position().y, 3);
    stage.Run(0.3);
    stage.SavePicture("claimed-view");
    EXPECT_GT(copy.Position().y, view.Object().Position().y + 20);
    stage.Run(0.3);
    EXPECT_EQ(slot.ChildCount(), 1);
}

TEST(LegacyInventory, IsTransferredOnce) {
    ClaimRun run;
    const std::int64_t before = run.Coins();
    Preferences::Get().SetInt("coins_count", 250);
    Preferences::Get().SetInt("booster_count_0", 5);
    // The temporary stream closes at the end of the statement, so the file is complete before the
    // restart. It lists the magnet as done, so the old booster count of 5 is not added, while the
    // coins still are.
    std::ofstream(run.stage.DataFolder() / "inventory_transfer.json")
        << R"({"TransferredCurrencies":["pu_magnet"]})";  // already transferred by an earlier version
    // The second start would add the 250 coins again if the first transfer were not remembered.
    for (int start = 0; start < 2; ++start) {
        run.Restart();
        run.stage.Run(0.5);
        EXPECT_EQ(run.Coins(), before + 250);
        EXPECT_EQ(run.Get<CurrencyService>().GetBalance(CurrencyIds::Magnet), 0);
    }
}
