#include "SharedCode/Configs/GeneralConfig.h"
#include "core-play/BoardRun.h"
#include "events/season/SeasonService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/chests/LevelChestProgressService.h"
#include "screens/home/WisdomService.h"

#include <gtest/gtest.h>

// From a won level home: look at the films in build/pictures/home-flow.
TEST(HomeFlow, AWinIsCelebratedCountedAndPaid) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 15) run.controller->ForceNext();
    run.Get<LevelChestProgressService>().SetCurrentChestLevels(9);
    const std::int64_t coins = run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins);
    run.stage.Run(1);
    run.controller->RaiseLevelCompletedForDebug();
    ASSERT_TRUE(run.WaitFor("win"));
    int picture = 0;
    const auto film = [&](double seconds, double step) {
        for (double at = 0; at < seconds; at += step) {
            run.stage.Run(step);
            run.stage.SavePicture(fmt::format("home-flow/{:02}", picture++));
        }
    };
    film(3, 1);
    EXPECT_TRUE(run.TapText("win.next"));
    ASSERT_TRUE(run.WaitFor("home"));
    film(10, 2);
    run.stage.Tap({540, 1000});
    film(2, 1);
    EXPECT_TRUE(run.TapText("claim"));
    film(10, 2.5);
    EXPECT_GE(run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), coins + 10);
    EXPECT_GT(run.Get<WisdomService>().WisdomPoints(), 0);
}
