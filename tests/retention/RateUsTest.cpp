/*
 * Checks that the rating popup stays away at first, comes up after home is shown once level 15 is
 * reached, and doesn't return after an answer. The restarts show that this survives the end of the
 * program.
 */
#include "core-play/BoardRun.h"
#include "outside/SentEvents.h"

#include <gmock/gmock.h>

TEST(RateUs, AsksOnceAndLeadsHappyPlayersToTheStore) {
    BoardRun run;
    const auto goHome = [&] {
        run.Get<Navigation>().OpenScreen("home");
        ASSERT_TRUE(run.WaitFor("home"));
    };
    goHome();
    EXPECT_FALSE(run.WaitFor("rate_us", 3)) << "not so early";
    run.PlayFromHome();
    while (run.controller->DisplayLevelNumber() < 15) run.controller->ForceNext();
    run.stage.Run(1);
    run.Restart();
    run.stage.Run(0.5);
    EXPECT_TRUE(run.IsOpen("home"));
    EXPECT_FALSE(run.IsOpen("rate_us")) << "the player sees home first";
    ASSERT_TRUE(run.WaitFor("rate_us"));
    run.stage.Run(1);
    const auto tapStar = [&](int number) {
        // Star 3 lies at x = 540 with 160 between stars, so star 5 is tapped at x = 860, y = 1088.
        // The last tap decides the reported number.
        run.stage.Tap({540 + 160 * (number - 3), 2340 - 1252});
        run.stage.Run(0.3);
    };
    tapStar(5);
    run.stage.SavePicture("rating/landing");
    tapStar(2);
    tapStar(4);
    run.stage.Run(0.5);
    run.stage.SavePicture("rating/four");
    tapStar(5);
    run.stage.Run(0.5);
    EXPECT_TRUE(run.TapText("rating.rate"));
    EXPECT_FALSE(run.IsOpen("rate_us"));
    EXPECT_TRUE(run.stage.HasLogged("[RateUs] Native review requested"));
    EXPECT_THAT(SentEvents(run.stage.DataFolder()),
                testing::Contains(R"(lo_rate_us {"stars":5,"action":"submit"})"));

    run.Restart();
    run.stage.Run(1);
    goHome();
    EXPECT_FALSE(run.WaitFor("rate_us", 3)) << "already answered";
}
