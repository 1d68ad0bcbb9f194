/*
 * Checks how coffees fill cups and how full cups become breaks without interstitials, first on the
 * service alone and then by touches in a whole game. The fixture gives the service a storage in a
 * temporary folder, settings that a test may change at any time, a counter of events and a clock
 * that is moved by hand. Start stores a state and builds a service on it, while a service built
 * directly on the same storage acts as the next run of the game.
 */
#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Library.h"
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/ads/AdsService.h"
#include "core-play/BoardRun.h"
#include "framework/TemporaryFolder.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/storage/StorageFactory.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/rewards/RewardService.h"
#include "outside/ads/TestAdNetwork.h"
#include "outside/ads/TestAds.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/RewardHandler.h"
#include "rewards/flights/RewardFlights.h"

#include <gtest/gtest.h>

namespace {

template <class Config>
struct Configured final : IConfigProvider<Config> {
    // Hands out the same object each time, so a change that a test makes to config is visible even
    // to a caller that kept the pointer.
    std::shared_ptr<const Config> GetConfig() override { return config; }

    std::shared_ptr<Config> config = std::make_shared<Config>();
};

struct EventCounts final : IAnalytics {
    void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>&) override {
        // Only the names are counted; the parameters are dropped.
        ++of[std::string(name)];
    }
    void SetUserProperty(std::string_view, const AnalyticsValue&) override {}
    void SetActiveExperiments(const std::vector<ExperimentInfo>&) override {}

    std::map<std::string, int> of;
};

struct WallClock final : ITimeProvider {
    DateTime Now() const override { return now; }

    // Ten minutes before midnight, so that a break of 30 minutes reaches into the next day.
    DateTime now = DateTime::Of(2030, 5, 6, 23h + 50min, DateTime::Kind::Local);
};

const RewardInfo Cup = CurrencyRewardInfo{CurrencyIds::CoffeeCup, "coffee_cup", 1};

struct CoffeeBreak : testing::Test {
    CoffeeBreak() {
        settings.config->isEnabled = true;
        // The settings name the reward of an ad only by its id. The reward service finds it in the
        // game config below, where it is worth two cups.
        settings.config->rewardedRewardId = "two_cups";
        const auto cups = std::make_shared<const RewardCurrency>(CurrencyIds::CoffeeCup, 2);
        game.config->currencies = Library<CurrencyConfigInfo>({{.id = CurrencyIds::CoffeeCup}});
        game.config->rewardsConfig =
            Library<RewardsConfigInfo>({{RewardId("two_cups"), PlayerRewards{cups}}});
    }
    // Saves first, because the new service has to find the state in the storage. A test that
    // continues with an earlier state must not call this again, as it would overwrite that state.
    CoffeeBreakService Start(const CoffeeBreakData& stored = {}) {
        storages.Create<CoffeeBreakData>("CoffeeBreak/data", {})->Save(stored);
        return {storages, settings, analytics, clock, &rewards};
    }

    // The order matters: the storages are built from the folder's path and the rewards from the
    // game config, so each comes after what it needs.
    TemporaryFolder folder;
    StorageFactory storages{folder.Path()};
    Configured<CoffeeBreakSettings> settings;
    Configured<SharedGameConfig> game;
    RewardService rewards{game};
    EventCounts analytics;
    WallClock clock;
};

}  // namespace

TEST_F(CoffeeBreak, FullCupsBecomeBreaks) {
    struct Case {
        int inCup, poured, cupSize, left, breaks;
    };
    // With 9 in a cup of 10, pouring 3 makes 12, which is one break and 2 left. Pouring 25 into an
    // empty one makes two breaks, whose times add up to 60 minutes. With a size of 0, each coffee
    // counts as a full cup, so 3 give 90 minutes. A negative amount changes nothing.
    for (const auto& [inCup, poured, cupSize, left, breaks] : std::initializer_list<Case>{
             {4, 3, 10, 7, 0}, {9, 3, 10, 2, 1}, {0, 25, 10, 5, 2}, {0, 3, 0, 0, 3}, {9, -5, 10, 9, 0}}) {
        SCOPED_TRACE(fmt::format("{} + {} of {}", inCup, poured, cupSize));
        settings.config->maxCoffees = cupSize;
        // Marks the gift for new players as given, since it would add to the count.
        CoffeeBreakService coffee = Start({.coffeeCount = inCup, .initialGranted = true});
        const CoffeeEarnResult earned = coffee.Grant(poured);
        EXPECT_EQ(earned.coffeeCount, left);
        EXPECT_EQ(earned.isBreakActivated, breaks > 0);
        EXPECT_EQ(coffee.CoffeeCount(), left);
        EXPECT_EQ(coffee.BreakRemaining(), breaks * 30min);
    }
}

TEST_F(CoffeeBreak, CoffeesWaitForThePlayerToReachTheFeature) {
    settings.config->isEnabled = false;
    settings.config->initialValue = 15;
    CoffeeBreakService coffee = Start();
    // While the feature is off, the coffees pile up beyond the size of a cup and start no break.
    EXPECT_EQ(coffee.Grant(14).coffeeCount, 14);
    EXPECT_EQ(coffee.CoffeeCount(), 14);
    EXPECT_FALSE(coffee.IsBreakActive());
    EXPECT_EQ(coffee.CanEarn(CoffeeSource::Rewarded).Error(), EarnFailure::Disabled);
    settings.config->isEnabled = true;
    // The gift of 15 is cut to 9, one less than a full cup. 14 + 9 = 23 then makes two breaks and
    // leaves 3. Asking for the count is enough to settle this after the feature is switched on.
    EXPECT_EQ(coffee.CoffeeCount(), 3) << "with the nine that a new player gets";
    EXPECT_EQ(coffee.BreakRemaining(), 60min);
    settings.config->isEnabled = false;
    EXPECT_TRUE(coffee.IsBreakActive()) << "what was earned stays";
}

TEST_F(CoffeeBreak, BreaksSuppressInterstitialsAndEndOnce) {
    // The two cups of one ad fill this one up to 10.
    CoffeeBreakService coffee = Start({.coffeeCount = 8, .initialGranted = true});
    CoffeeBreakAdsRestriction rule(coffee);
    EXPECT_TRUE(rule.CanShow("end_game"));
    coffee.Credit(CoffeeSource::Rewarded);
    EXPECT_FALSE(rule.CanShow("end_game"));
    EXPECT_EQ(coffee.CanEarn(CoffeeSource::Rewarded).Error(), EarnFailure::BreakAlreadyActive);
    clock.now += 20min;
    // Built without Start, so it has to read the running break from the storage.
    CoffeeBreakService nextRun(storages, settings, analytics, clock, &rewards);
    EXPECT_EQ(nextRun.BreakRemaining(), 10min) << "past midnight, and after a new start";
    // 20 + 10 minutes are exactly the length of the break, and at that moment it's already over.
    clock.now += 10min;
    EXPECT_TRUE(CoffeeBreakAdsRestriction(nextRun).CanShow("end_game"));
    EXPECT_FALSE(nextRun.IsBreakActive());
    // Both checks above find the break ended, but only one of them may report it.
    EXPECT_EQ(analytics.of["coffee_break_expired"], 1);
}

TEST_F(CoffeeBreak, EndsEvenIfTheClockWasSetBack) {
    clock.now += 400 * 24h;
    Start().Grant(10);
    clock.now -= 400 * 24h;
    CoffeeBreakService nextRun(storages, settings, analytics, clock, &rewards);
    // The stored end now lies 400 days and 30 minutes ahead. The remaining time is limited to a
    // day more than the break, so 25 hours later it has ended.
    EXPECT_EQ(nextRun.BreakRemaining(), 24h + 30min);
    clock.now += 25h;
    EXPECT_FALSE(nextRun.IsBreakActive());
}

TEST_F(CoffeeBreak, AdsHaveACooldown) {
    settings.config->earnCooldownSeconds = 60;
    CoffeeBreakService coffee = Start();
    coffee.Credit(CoffeeSource::Rewarded);
    // The cooldown holds back ads only, so this cup is added at once.
    coffee.Grant(1);
    clock.now += 30s;
    // Comes after 30 of the 60 seconds and is ignored, which leaves 2 + 1 = 3 cups.
    coffee.Credit(CoffeeSource::Rewarded);
    EXPECT_EQ(coffee.CoffeeCount(), 3);
    clock.now += 30s;
    EXPECT_TRUE(coffee.CanEarn(CoffeeSource::Rewarded));
    // Without a reward to give, an ad isn't offered even when the cooldown is over.
    settings.config->rewardedRewardId.clear();
    EXPECT_EQ(coffee.CanEarn(CoffeeSource::Rewarded).Error(), EarnFailure::RewardUnavailable);
}

TEST_F(CoffeeBreak, CupsInBoxesCount) {
    const RewardInfo box = BundleRewardInfo{BundleId("box"), "box", 3, {Cup}};
    const Rewards mixed{Cup, Cup, CurrencyRewardInfo{CurrencyIds::Coins, "coins", 50}, box};
    // Two single cups and three boxes with one cup each make 5. The coins don't count.
    EXPECT_EQ(AmountIn(mixed, CurrencyIds::CoffeeCup), 5);
    // Amounts multiply through nested boxes: 2,000,000,000 times 3 cups is 6 billion, and there
    // are two of these. The sum stops at the largest int instead of overflowing.
    const RewardInfo huge = BundleRewardInfo{BundleId("huge"), "box", 2'000'000'000, {box}};
    EXPECT_EQ(AmountIn({huge, huge}, CurrencyIds::CoffeeCup), std::numeric_limits<int>::max());
}

// Plays from the icon on the home screen to the break. Saves its pictures in build/pictures/coffee.
TEST(CoffeeBreakScreens, TwoAdsFillTheFirstCup) {
    BoardRun run;
    TestAds::Get().fills = true;
    TestAds::Get().closesAfterSeconds = 6;
    while (run.controller->DisplayLevelNumber() < 24) run.controller->ForceNext();
    run.controller->HandleHomeScreen();
    run.stage.Frame(2 * 3600);  // new players see no interstitials
    const auto mayShowInterstitial = [&] {
        return run.Get<AdsService>().Interstitial().CanShow("end_game").IsSuccess();
    };
    const auto hasAds = [&] {
        return mayShowInterstitial() && run.Get<AdsManager>().IsRewardedAdAvailable();
    };
    // Both kinds of ads have to be ready first. Otherwise the check for no interstitials during
    // the break could pass just because none was loaded.
    ASSERT_TRUE(run.stage.RunUntil(hasAds, 60));
    run.stage.Run(1);
    // Other popups could cover the icon that is tapped next.
    run.ClosePopups();

    int picture = 0;
    // Waits before each picture. The number keeps counting across all calls, so the files sort in
    // the order of play.
    const auto film = [&](int pictures, double step) {
        while (pictures-- > 0) {
            run.stage.Run(step);
            run.stage.SavePicture(fmt::format("coffee/{:02}", picture++));
        }
    };
    // The icon is found as the place that cups fly to, and is tapped in its middle. It's looked up
    // for each tap, since the screen may have changed.
    const auto open = [&] { run.stage.Tap(RewardFlights::GetFlyTarget(Cup)->ScreenPoint({0.5f, 0.5f})); };
    film(1, 0.1);
    open();
    ASSERT_TRUE(run.WaitFor("coffee_earn"));
    film(1, 1);
    auto& coffee = run.Get<CoffeeBreakService>();
    EXPECT_TRUE(run.TapText("coffee.watch"));
    // The first ad brings the count to 8 and the second one completes the cup. 15 seconds leave
    // room for an ad of 6 seconds and the reward after it.
    ASSERT_TRUE(run.stage.RunUntil([&] { return coffee.CoffeeCount() == 8; }, 15));
    film(3, 0.4);
    run.stage.Run(2);
    EXPECT_TRUE(run.TapText("coffee.watch"));
    ASSERT_TRUE(run.stage.RunUntil([&] { return coffee.IsBreakActive(); }, 15));
    film(6, 0.4);
    // Nothing is tapped here: the view has to close by itself once the break has begun.
    ASSERT_TRUE(run.stage.RunUntil([&] { return !run.IsOpen("coffee_earn"); }, 4));
    film(1, 1);
    EXPECT_FALSE(mayShowInterstitial());

    // During a break, the same icon opens another view.
    open();
    ASSERT_TRUE(run.WaitFor("coffee_break"));
    film(1, 1);
    EXPECT_TRUE(run.TapText("home.play"));
    run.stage.Run(1);
    EXPECT_FALSE(run.IsOpen("home"));
    // Half an hour, the whole length of the break.
    run.stage.Frame(1800);
    EXPECT_TRUE(mayShowInterstitial());
}

// While no ad can be loaded, the game retries less and less often.
TEST(CoffeeBreakScreens, OffersAnAdSoonAfterReconnecting) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 24) run.controller->ForceNext();
    // Five minutes in steps of one second, not in a single frame, so that the game has the chance
    // to fail and retry many times and its waits grow long.
    for (int second = 0; second < 300; ++second) run.stage.Frame(1);
    TestAds::Get().fills = true;
    run.Open("coffee_earn");
    // Half a second is far too short for a long wait between retries to run out by chance, so
    // opening the view has to bring the ad.
    run.stage.Run(0.5);
    run.TapText("coffee.watch");
    EXPECT_TRUE(run.Get<TestAdNetwork>().Showing());
}
