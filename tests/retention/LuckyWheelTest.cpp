/*
 * Turns the lucky wheel and compares what it shows, what it pays and how many spins are left.
 * WheelRun brings up the home screen with the wheel above it, reads the disc and lets time pass;
 * the tests then tap the view or call SpinAsync directly. A spin is counted and its prize is fixed
 * at the start, while payment follows a claim or, after a restart, the next visit home. The first
 * of the five spins needs no ad.
 */
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "core-play/BoardRun.h"
#include "events/missions/DailyMissionsService.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/rewards/RewardService.h"
#include "outside/ads/TestAds.h"
#include "retention/wheel/LuckyWheelService.h"
#include "retention/wheel/WheelView.h"
#include "rewards/CurrencyService.h"
#include "screens/GameScreens.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

// The wheel over a home screen that has just opened.
class WheelRun : public BoardRun {
public:
    // Without ads the wait has to be skipped, because no ad would become available and the loop
    // would not end.
    explicit WheelRun(bool hasAds = true) {
        TestAds& ads = TestAds::Get();
        ads.fills = hasAds;
        ads.countdownSeconds = 1;
        ads.closesAfterSeconds = 2;
        while (hasAds && !Get<AdsManager>().IsRewardedAdAvailable()) stage.Frame(0.5);
        Get<Navigation>().OpenScreen("home");
        stage.Run(0.5);
        Get<GameScreens>().HandleLuckyWheel();
        stage.Run(1);
    }

    LuckyWheelService& Wheel() { return Get<LuckyWheelService>(); }
    // The prize under the pointer, which is the highest one on the disc.
    Rewards UnderPointer() {
        Canvas::LayOutAll();
        const SceneObject& disc = Scenes::Get().Find<WheelView>()->Object().Child(0);
        // The children of the disc stand in the order of the configured sectors, so the index of
        // the highest one also picks the prize. Screen y grows upwards here.
        int highest = 0;
        const auto height = [&](int i) {
            return disc.Child(i).Find<UIRect>()->ScreenPoint(glm::vec2(0.5f)).y;
        };
        for (int i = 1; i < disc.ChildCount(); ++i)
            if (height(i) > height(highest)) highest = i;
        return Get<RewardService>().GetRewards(Wheel().Config().sectors[std::size_t(highest)].reward);
    }
    // Runs only a few frames, because each one is drawn.
    bool WaitUntil(const std::function<bool()>& test, double maxSeconds = 5) {
        // Tests before each frame, so a condition that already holds costs no time. Callers pass a
        // test that is always false to let about maxSeconds go by.
        for (double passed = 0; !test(); passed += 0.1) {
            if (passed >= maxSeconds) return false;
            stage.Frame(0.1);
        }
        return true;
    }
    bool SeesText(std::string_view term) {
        return std::ranges::any_of(Scenes::Get().FindAll<LocalText>(),
                                   [&](const LocalText* text) { return text->Term() == term; });
    }
};

// won is written when SpinAsync ends, so both pointers must stay valid until then. The free spin
// ends without a frame, which lets callers look at won right after Forget.
Task<> Spin(LuckyWheelService* wheel, std::optional<int>* won) {
    *won = co_await wheel->SpinAsync();
}

}  // namespace

TEST(LuckyWheel, StopsAtThePrizeThatItPays) {
    WheelRun run;
    run.stage.SavePicture("wheel/open");
    Rewards paid;
    int times = 0;
    const auto listening =
        run.Get<RewardHandler>().OnRewardGranted.Subscribe([&](auto& rewards, int multiplier) {
            paid = rewards;
            times = multiplier;
        });
    // The first spin is free, the second one doubled, and the last one closes the wheel.
    for (const double framesPerSecond : {60, 30, 10}) {
        SCOPED_TRACE(framesPerSecond);
        // The first two rounds start with 5 and 4 spins. This skips ahead to the last one.
        if (framesPerSecond == 10) run.Wheel().Spins().Set(1);
        const int spins = run.Wheel().Spins().Get();
        ASSERT_TRUE(run.TapText("wheel.spin"));
        ASSERT_TRUE(run.WaitUntil([&] { return run.Wheel().Spins().Get() == spins - 1; }));
        run.stage.Frame();
        run.TapText("wheel.spin");
        EXPECT_EQ(run.Wheel().Spins().Get(), spins - 1) << "it is already turning";
        run.stage.SavePicture(fmt::format("wheel/turning-{}", spins));
        // Allows ten seconds at the chosen frame rate, and "x2" appears once the prize is shown.
        // The three rates check that the stop matches the prize whatever the length of a frame.
        for (int frame = 0; frame < int(10 * framesPerSecond) && !run.SeesText("x2"); ++frame)
            run.stage.Frame(1 / framesPerSecond);
        const Rewards seen = run.UnderPointer();
        // Back to 0, so that the wait below can't end on an earlier payment.
        times = 0;
        run.TapText("claim");
        EXPECT_EQ(times, 0) << "its buttons are off at first";
        run.WaitUntil([] { return false; }, 1);
        run.stage.SavePicture(fmt::format("wheel/prize-{}", spins));
        const bool isDoubled = framesPerSecond == 30;
        ASSERT_TRUE(run.TapText(isDoubled ? "x2" : "claim"));
        ASSERT_TRUE(run.WaitUntil([&] { return times > 0; }));
        EXPECT_EQ(paid, seen);
        EXPECT_EQ(times, isDoubled ? 2 : 1);
        if (isDoubled) {
            run.WaitUntil([] { return false; }, 1);
            run.stage.SavePicture("wheel/doubled");
        }
        run.WaitUntil([] { return false; }, 3);
    }
    EXPECT_FALSE(run.IsOpen("lucky_wheel"));
    run.Get<GameScreens>().HandleLuckyWheel();
    run.stage.Run(1);
    run.stage.SavePicture("wheel/none-left");
    EXPECT_FALSE(run.SeesText("wheel.spin"));
}

// A tap on Spin would do nothing.
TEST(LuckyWheel, OffersNoSpinWithoutItsAd) {
    WheelRun run(false);
    ASSERT_TRUE(run.TapText("wheel.spin"));
    ASSERT_TRUE(run.WaitUntil([&] { return run.SeesText("claim"); }, 15));
    run.WaitUntil([] { return false; }, 1.2);
    ASSERT_TRUE(run.TapText("claim"));
    run.WaitUntil([] { return false; }, 2);
    EXPECT_EQ(run.Wheel().Spins().Get(), 4);
    EXPECT_FALSE(run.SeesText("wheel.spin"));
    // The wheel is still open and has to notice the new ad by itself.
    TestAds::Get().fills = true;
    EXPECT_TRUE(run.WaitUntil([&] { return run.SeesText("wheel.spin"); }, 60));
}

TEST(LuckyWheel, OwesThePrizeFromTheSpinOn) {
    for (const bool isWheelOpen : {true, false}) {
        SCOPED_TRACE(isWheelOpen);
        WheelRun run;
        auto& views = run.Get<NavigationTree>();
        if (!isWheelOpen) views.OnCloseAsked(views.Snapshot().back().node);
        run.stage.Run(0.1);
        ASSERT_EQ(run.IsOpen("lucky_wheel"), isWheelOpen);
        std::optional<int> sector;
        Spin(&run.Wheel(), &sector).Forget();
        ASSERT_TRUE(sector);
        const Rewards prize =
            run.Get<RewardService>().GetRewards(run.Wheel().Config().sectors[std::size_t(*sector)].reward);
        const auto& [currency, assetId, amount] = std::get<CurrencyRewardInfo>(prize.front());
        // Taken after the spin, so the later difference shows that the spin itself had not paid
        // yet. Home is then opened twice to show that the debt is settled only once.
        const std::int64_t before = run.Get<CurrencyService>().GetBalance(currency);
        run.Restart();  // before the player has seen the prize
        for (int i = 0; i < 2; ++i) {
            run.Get<Navigation>().OpenScreen("home");
            run.stage.Run(0.1);
        }
        EXPECT_EQ(run.Get<CurrencyService>().GetBalance(currency), before + amount);
        EXPECT_EQ(run.Wheel().Spins().Get(), 4);
    }
}

TEST(LuckyWheel, TurnsOnlyForAPrize) {
    WheelRun run;
    for (const auto& sector : run.Wheel().Config().sectors)
        EXPECT_FALSE(run.Get<RewardService>().GetRewards(sector.reward).empty());

    // Builds a second wheel with its own sectors. Its spin is also missing from run.Wheel()
    // afterwards, so both work on one shared count.
    const auto spinOnce = [&](std::vector<LuckyWheelConfig::RouletteReward> sectors) {
        LuckyWheelService wheel({.sectors = std::move(sectors)}, run.Get<AdsManager>(),
                                run.Get<AnalyticsManager>(), run.Get<RewardService>(),
                                run.Get<RewardHandler>(), run.Get<DailyMissionsService>(),
                                run.Get<ILevelProgressionService>(), run.Get<NavigationTree>());
        std::optional<int> won;
        Spin(&wheel, &won).Forget();
        return won;
    };
    const LuckyWheelConfig::RouletteReward coins{RewardId("wheel_1")}, never{RewardId("wheel_2"), 0},
        unknown{RewardId("nobody_knows")};
    // never has 0 as its second value and unknown has no reward, so nothing can be won: no result,
    // and all 5 spins remain. With coins added the answer is 2, its place in the full list, not
    // its place among the sectors that can win.
    run.stage.ExpectError("nobody_knows");
    EXPECT_EQ(spinOnce({never, unknown}), std::nullopt);
    EXPECT_EQ(run.Wheel().Spins().Get(), 5);
    run.stage.ExpectError("nobody_knows");
    EXPECT_EQ(spinOnce({never, unknown, coins}), 2);
    EXPECT_EQ(run.Wheel().Spins().Get(), 4);
}
