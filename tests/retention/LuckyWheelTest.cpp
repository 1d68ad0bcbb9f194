#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "core-play/BoardRun.h"
#include "events/missions/DailyMissionsService.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/rewards/RewardService.h"
#include "outside/ads/TestAds.h"
#include "retention/wheel/LuckyWheelService.h"
#include "retention/wheel/WheelView.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "screens/GameScreens.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

// The wheel over a home screen that has just opened.
class WheelRun : public BoardRun {
public:
    WheelRun() {
        TestAds& ads = TestAds::Get();
        ads.fills = true;
        ads.countdownSeconds = 1;
        ads.closesAfterSeconds = 2;
        while (!Get<AdsManager>().IsRewardedAdAvailable()) stage.Frame(0.5);
        Get<Navigation>().OpenScreen("home");
        stage.Run(0.5);
        Get<GameScreens>().HandleLuckyWheel();
        stage.Run(1);
    }

    LuckyWheelService& Wheel() { return Get<LuckyWheelService>(); }
    // What one sees below the pointer: the prize that stands highest.
    Rewards UnderPointer() {
        Canvas::LayOutAll();
        const SceneObject& disc = Scenes::Get().Find<WheelView>()->Object().Child(0);
        int highest = 0;
        const auto height = [&](int i) {
            return disc.Child(i).Find<UIRect>()->ScreenPoint(glm::vec2(0.5f)).y;
        };
        for (int i = 1; i < disc.ChildCount(); ++i)
            if (height(i) > height(highest)) highest = i;
        return Get<RewardService>().GetRewards(Wheel().Config().sectors[std::size_t(highest)].reward);
    }
    bool SeesText(std::string_view term) {
        return std::ranges::any_of(Scenes::Get().FindAll<LocalText>(),
                                   [&](const LocalText* text) { return text->Term() == term; });
    }
};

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
    // Five spins: the last one closes the wheel.
    for (const double framesPerSecond : {60, 30, 10, 15, 20}) {
        SCOPED_TRACE(framesPerSecond);
        const int spins = run.Wheel().Spins().Get();
        ASSERT_TRUE(run.TapText("wheel.spin"));
        ASSERT_TRUE(run.stage.RunUntil([&] { return run.Wheel().Spins().Get() == spins - 1; }, 5));
        run.stage.Frame();
        run.stage.SavePicture(fmt::format("wheel/turning-{}", spins));
        EXPECT_FALSE(run.SeesText("wheel.spin"));
        for (int frame = 0; frame < int(8 * framesPerSecond) && !run.SeesText("x2"); ++frame)
            run.stage.Frame(1 / framesPerSecond);
        const Rewards seen = run.UnderPointer();
        run.stage.SavePicture(fmt::format("wheel/prize-{}", spins));
        times = 0;
        const bool isDoubled = spins % 2 == 0;
        ASSERT_TRUE(run.TapText(isDoubled ? "x2" : "claim"));
        ASSERT_TRUE(run.stage.RunUntil([&] { return times > 0; }, 5));
        run.stage.Run(1);
        if (isDoubled) run.stage.SavePicture("wheel/doubled");
        EXPECT_EQ(paid, seen);
        EXPECT_EQ(times, isDoubled ? 2 : 1);
        run.stage.Run(2);
    }
    EXPECT_FALSE(run.IsOpen("lucky_wheel"));
    run.Get<GameScreens>().HandleLuckyWheel();
    run.stage.Run(1);
    run.stage.SavePicture("wheel/none-left");
    EXPECT_FALSE(run.SeesText("wheel.spin"));
}

TEST(LuckyWheel, OwesThePrizeFromTheSpinOn) {
    WheelRun run;
    Rewards prize;
    int payments = 0;
    const auto listen = [&] {
        return run.Get<RewardHandler>().OnRewardGranted.Subscribe([&](auto& rewards, int multiplier) {
            prize = rewards;
            payments += multiplier;
        });
    };
    auto listening = listen();
    const auto sector = run.Wheel().SpinAsync();
    EXPECT_TRUE(sector.IsOver());
    EXPECT_EQ(payments, 0);
    run.Restart();  // before the player has seen what he won
    listening = listen();
    for (int i = 0; i < 2; ++i) {
        run.Get<Navigation>().OpenScreen("home");
        run.stage.Run(0.1);
    }
    EXPECT_EQ(payments, 1);
    EXPECT_EQ(run.Wheel().Spins().Get(), 4);
}

TEST(LuckyWheel, TurnsOnlyForAPrize) {
    WheelRun run;
    for (const auto& sector : run.Wheel().Config().sectors)
        EXPECT_FALSE(run.Get<RewardService>().GetRewards(sector.reward).empty());

    const auto spinOnce = [&](std::vector<LuckyWheelConfig::Sector> sectors) {
        LuckyWheelService wheel({.sectors = std::move(sectors)}, run.Get<AdsManager>(),
                                run.Get<AnalyticsManager>(), run.Get<RewardService>(),
                                run.Get<RewardHandler>(), run.Get<DailyMissionsService>(),
                                run.Get<ILevelProgressionService>(), run.Get<NavigationTree>());
        std::optional<int> won;
        Spin(&wheel, &won).Forget();
        return won;
    };
    const LuckyWheelConfig::Sector coins{RewardId("wheel_1")}, never{RewardId("wheel_2"), 0},
        unknown{RewardId("nobody_knows")};
    run.stage.ExpectError("nobody_knows");
    EXPECT_EQ(spinOnce({never, unknown}), std::nullopt);
    EXPECT_EQ(run.Wheel().Spins().Get(), 5);
    run.stage.ExpectError("nobody_knows");
    EXPECT_EQ(spinOnce({never, unknown, coins}), 2);
    EXPECT_EQ(run.Wheel().Spins().Get(), 4);
}
