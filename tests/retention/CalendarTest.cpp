#include "ads-analytics/AdsManager.h"
#include "core-play/BoardRun.h"
#include "liveops/rewards/RewardService.h"
#include "outside/ads/TestAds.h"
#include "retention/calendar/DailyLoginService.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

namespace {

// Starts the game in the morning of a day.
void PlayOnDay(BoardRun& run, int day) {
    Clock::Get().SetNow(std::chrono::sys_days(std::chrono::year(2030) / 5 / day) + 9h);
    run.Restart();
    TestAds::Get().fills = true;
    TestAds::Get().closesAfterSeconds = 6;
    run.stage.RunUntil([&] { return run.Get<AdsManager>().IsRewardedAdAvailable(); });
}

void SavePictures(BoardRun& run, const std::string& name, int count, double seconds) {
    for (int i = 0; i < count; ++i) {
        run.stage.SavePicture(fmt::format("calendar/{}-{}", name, i));
        run.stage.Run(seconds);
    }
}

}  // namespace

TEST(Calendar, GreetsThePlayerOnANewDay) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 8) run.controller->ForceNext();
    const auto coins = [&] { return run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins); };
    const auto magnets = [&] { return run.Get<CurrencyService>().GetBalance(CurrencyIds::Magnet); };

    // Leaving the game while the card turns pays the reward exactly once.
    PlayOnDay(run, 1);
    ASSERT_TRUE(run.WaitFor("calendar"));
    run.stage.Run(1);
    run.stage.SavePicture("calendar/first-day");
    const std::int64_t before = coins();
    run.TapText("claim");
    EXPECT_TRUE(run.IsOpen("calendar"));
    PlayOnDay(run, 1);
    EXPECT_EQ(coins(), before + 30);
    run.stage.Run(2);
    EXPECT_FALSE(run.IsOpen("calendar")) << "once a day is enough";
    run.Get<WeeklyLoginModule>().Open();
    run.stage.Run(1);
    run.stage.SavePicture("calendar/claimed");

    // The second card reaches a milestone, whose gift box opens after the calendar has closed. A quick tap on
    // Play is ignored, so that the calendar never covers a board, and the next one doesn't claim the card.
    PlayOnDay(run, 2);
    ASSERT_FALSE(run.IsOpen("calendar"));
    ASSERT_TRUE(run.TapText("home.play"));
    ASSERT_TRUE(run.WaitFor("calendar"));
    EXPECT_TRUE(run.IsOpen("home"));
    run.TapText("claim");
    EXPECT_TRUE(run.Get<DailyLoginService>().Read().isNextCardClaimable);
    run.stage.Run(1);
    const std::int64_t magnetsBefore = magnets();
    run.TapText("x2");
    run.stage.Run(5.8);
    SavePictures(run, "doubled", 6, 0.4);
    EXPECT_EQ(magnets(), magnetsBefore + 2);
    EXPECT_EQ(coins(), before + 70);
    ASSERT_TRUE(run.WaitFor("claim_chest"));
    run.stage.Run(3);
    SavePictures(run, "gift-box", 2, 0.5);

    // A missed day is forgiven for watching an ad.
    PlayOnDay(run, 4);
    ASSERT_TRUE(run.WaitFor("missed_day"));
    EXPECT_TRUE(run.Get<WeeklyLoginModule>().IsOpen());
    run.stage.Run(1);
    run.stage.SavePicture("calendar/missed-day");
    run.TapText("missed_day.keep");
    ASSERT_TRUE(run.WaitFor("calendar"));
    EXPECT_TRUE(run.Get<DailyLoginService>().Read().isNextCardClaimable);

    // A milestone that wasn't paid in time is paid as soon as the calendar opens.
    run.Get<DailyLoginService>().ClaimDayReward(false);
    PlayOnDay(run, 5);
    run.Get<DailyLoginService>().ClaimDayReward(false);
    PlayOnDay(run, 5);
    const std::int64_t unpaid = coins();
    run.Get<WeeklyLoginModule>().Open();
    ASSERT_TRUE(run.WaitFor("calendar"));
    EXPECT_EQ(coins(), unpaid + 60);
    SavePictures(run, "late-milestone", 3, 0.4);
}

// The calendar stays open until midnight has turned the day into a missed one.
TEST(Calendar, StayingOpenOverMidnightKeepsStreakAndAdReward) {
    for (const char* button : {"x2", "claim"}) {
        SCOPED_TRACE(button);
        BoardRun run;
        while (run.controller->DisplayLevelNumber() < 8) run.controller->ForceNext();
        PlayOnDay(run, 1);
        run.Get<DailyLoginService>().ClaimDayReward(false);
        PlayOnDay(run, 2);
        ASSERT_TRUE(run.WaitFor("calendar"));
        run.stage.Frame(15 * 3600);
        run.stage.Run(1);
        const std::int64_t before = run.Get<CurrencyService>().GetBalance(CurrencyIds::Magnet);
        run.TapText(button);
        if (button == std::string_view("claim")) {
            ASSERT_TRUE(run.WaitFor("missed_day"));
            run.stage.Run(1);
            run.stage.SavePicture("calendar/after-midnight");
            run.TapText("missed_day.keep");
            run.stage.Run(7);
            ASSERT_TRUE(run.WaitFor("calendar"));
            run.stage.Run(1);
            run.TapText(button);
        }
        run.stage.Run(7);
        EXPECT_EQ(run.Get<DailyLoginService>().Read().collectedCards, 2);
        EXPECT_GT(run.Get<CurrencyService>().GetBalance(CurrencyIds::Magnet), before);
    }
}

// A week ends at the time of day of its first claim, here in the evening. The calendar has been open since
// the day before.
TEST(Calendar, AnnouncesNewCardsOnTheirDayAndShowsThemInTime) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 8) run.controller->ForceNext();
    run.stage.Frame(6 * 3600);
    for (int day = 1; day <= 7; ++day) {
        EXPECT_FALSE(run.Get<DailyLoginService>().ClaimDayReward(false).empty()) << day;
        if (day == 7) run.Get<WeeklyLoginModule>().Open();
        run.stage.Run(1);
        run.stage.Frame((day == 1 ? 15 : 24) * 3600);
    }
    run.stage.Run(1);
    run.stage.SavePicture("calendar/new-cards-in-the-evening");
    EXPECT_TRUE(run.TapText("calendar.later"));
    run.stage.Frame(9 * 3600);
    run.stage.Run(2);
    run.stage.SavePicture("calendar/new-cards");
    EXPECT_TRUE(run.TapText("claim"));
    EXPECT_EQ(run.Get<DailyLoginService>().Read().collectedCards, 1);
}

TEST(Calendar, AllItsRewardsAreConfigured) {
    BoardRun run;
    for (const DailyLoginMode mode : {DailyLoginMode::Ftue, DailyLoginMode::Regular7d}) {
        const DailyLoginModeConfig& week = run.Get<DailyLoginConfigSource>().Of(mode);
        for (const CardRewardEntry& card : week.cards)
            for (const std::string& id : card.rewardIds)
                EXPECT_FALSE(run.Get<RewardService>().GetRewards(RewardId(id)).empty()) << id;
        for (const MilestoneEntry& milestone : week.milestones)
            for (const std::string& id : milestone.rewardIds) {
                const auto rewards = run.Get<RewardService>().GetRewards(RewardId(id));
                ASSERT_EQ(rewards.size(), 1u) << id;
                EXPECT_EQ(std::get<BundleRewardInfo>(rewards[0]).assetId, "box") << id;
            }
    }
}
