/*
 * Opens the five gifts of the daily pack in order and checks when the pack and the lucky wheel
 * renew. Both services count with a TimedCount, so the second test takes the same steps with
 * either of them while it moves the global clock and changes the stored end of the window.
 */
#include "ads-analytics/AdsManager.h"
#include "core-play/BoardRun.h"
#include "engine/device/Preferences.h"
#include "engine/ui/Button.h"
#include "framework/time/DateTime.h"
#include "outside/ads/TestAds.h"
#include "retention/pack/DailyRewardService.h"
#include "retention/wheel/LuckyWheelService.h"
#include "rewards/RewardHandler.h"
#include "ui-framework/kit/KitButton.h"

#include <gtest/gtest.h>

// Only one gift can be claimed at a time.
static void TapClaim(BoardRun& run) {
    // The tap goes to a screen position, so the layout has to be up to date. The first button with
    // a claim label that can be pressed gets it. If there is none, nothing is tapped and the
    // caller's wait fails.
    Canvas::LayOutAll();
    for (const KitButton* button : Scenes::Get().FindAll<KitButton>()) {
        const auto* label = button->Object().FindBelow<LocalText>();
        if (!label || (label->Term() != "claim" && label->Term() != "pack.free")) continue;
        if (!button->Object().Find<Button>()->IsInteractable()) continue;
        run.stage.Tap(button->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
        return;
    }
}

TEST(DailyReward, OpensGiftByGift) {
    BoardRun run;
    TestAds& ads = TestAds::Get();
    ads.fills = true;
    ads.countdownSeconds = 1;
    ads.closesAfterSeconds = 2;
    while (!run.Get<AdsManager>().IsRewardedAdAvailable()) run.stage.Frame(0.5);
    run.Get<Navigation>().OpenScreen("home");
    run.stage.Run(0.5);
    run.Open("pack_reward");
    std::vector<std::string> granted;
    const auto listening = run.Get<RewardHandler>().OnRewardGranted.Subscribe(
        [&](const Rewards& rewards, int) { granted.push_back(Describe(rewards)); });
    auto& taken = run.Get<DailyRewardService>().Taken();
    for (int gift = 0; gift < 5; ++gift) {
        SCOPED_TRACE(gift);
        run.stage.SavePicture(fmt::format("pack/{}", gift));
        TapClaim(run);
        // Five seconds leave room for an ad, which closes after two.
        EXPECT_TRUE(run.stage.RunUntil([&] { return taken.Get() == gift + 1; }, 5));
        run.stage.Run(0.4);
        run.stage.SavePicture(fmt::format("pack/{}-flying", gift));
        run.stage.Run(2);
    }
    run.stage.SavePicture("pack/all-taken");
    EXPECT_EQ(granted, (std::vector<std::string>{"coins:20", "pu_magnet:1", "coins:50",
                                                 "pu_hook:1,coffee_cup:2", "coins:100,pu_blaster:1"}));
}

TEST(DailyReward, RenewsAtHomeAfterItsCooldown) {
    BoardRun run;
    const auto openHome = [&] {
        run.Get<Navigation>().OpenScreen("home");
        run.stage.Frame();
        run.stage.Frame();
    };
    struct Case {
        const char* key;
        const char* view;
        // A reference, so that Set reaches the service's own count although the loop binds each
        // case as const.
        TimedCount& count;
        // Gifts count up from 0, spins count down from 5.
        int fresh;
    };
    for (const auto& [key, view, count, fresh] :
         {Case{"daily_reward_cooldown", "pack_reward", run.Get<DailyRewardService>().Taken(), 0},
          Case{"wheel_cooldown_end_unix", "lucky_wheel", run.Get<LuckyWheelService>().Spins(), 5}}) {
        SCOPED_TRACE(key);
        const auto start = Clock::Get().Now();
        Preferences::Get().Delete(key);
        openHome();
        EXPECT_EQ(count.Get(), fresh);
        count.Set(2);
        Clock::Get().SetNow(start + 24h - 5s);
        openHome();
        EXPECT_EQ(count.Get(), 2) << "its window is still open";
        run.Open(view);
        Clock::Get().SetNow(start + 24h + 1s);
        run.stage.Frame();
        EXPECT_EQ(count.TimeLeft(), "00:00:00");
        EXPECT_EQ(count.Get(), 2) << "an ad may be paying for one of them";
        run.ClosePopups();
        EXPECT_EQ(count.Get(), fresh) << "the home screen was open all the time";
        // The count was renewed at start + 24h + 1s, so its window ends at start + 48h + 1s. Seen
        // from start + 18h, that is 30:00:01, and the check leaves the last digit open.
        Clock::Get().SetNow(start + 18h);
        EXPECT_TRUE(count.TimeLeft().starts_with("30:00:0")) << "the player has set the clock back";

        count.Set(2);
        Preferences::Get().SetText(key, "soon");
        openHome();
        EXPECT_EQ(count.Get(), fresh) << "what can't be read has ended";
    }
}
