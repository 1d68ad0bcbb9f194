/*
 * Plays the beginner bonus in a whole game, from its first popup to the prize, mostly by tapping
 * texts and letting time pass. ForceNext skips levels, Frame passes any span of time in a single
 * step, and Restart begins a new run that keeps the player's progress. The tests then compare the
 * state of the service with the balances, the open views and the sent events. The goal is ten won
 * levels within 48 hours.
 */
#include "core-play/BoardRun.h"
#include "outside/SentEvents.h"
#include "outside/ads/TestAds.h"
#include "retention/bonus/BeginnerBonusService.h"
#include "retention/bonus/BeginnerBonusViews.h"
#include "retention/calendar/DailyLoginService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

#include <gmock/gmock.h>

// Levels that were won earlier count. Players who take too long get a consolation prize.
TEST(BeginnerBonus, PaysOnceHoweverItIsCollected) {
    // The level is the one to play next, so 11 means that ten are won and 8 that seven are. The
    // hours pass after the bonus has begun, and coins and magnets are what the player must gain in
    // total.
    struct Case {
        const char* name;
        int level;
        double hours;
        std::function<void(BoardRun&)> collect;
        int coins, magnets;
    };
    const auto claim = [](BoardRun& run) { run.TapText("claim"); };
    const auto watch = [](BoardRun& run) {
        run.TapText("x2");
        // Longer than the 7 seconds after which the test ad closes, so the doubled prize has
        // arrived by then.
        run.stage.Run(9);
    };
    const Case cases[] = {
        {"plain", 11, 0, claim, 200, 2},
        {"doubled", 11, 0, watch, 400, 4},
        {"late, but won", 11, 60, claim, 200, 2},
        {"time is up", 8, 60, claim, 50, 0},
        {"the ad is left early, then without", 11, 0,
         [&](BoardRun& run) {
             // An ad that closes after 2 seconds instead of 7 earns nothing. The popup must stay
             // open, and the plain claim still pays the single prize.
             TestAds::Get().closesAfterSeconds = 2;
             watch(run);
             EXPECT_TRUE(run.IsOpen("beginner_bonus"));
             claim(run);
         },
         200, 2},
        {"closed while the double counts up", 11, 0,
         [&](BoardRun& run) {
             run.TapText("x2");
             // Stops about when the ad closes, 2 seconds earlier than a full watch, so the popup
             // is closed while the numbers still move. The doubled amount must be paid in full
             // anyway.
             run.stage.Run(7);
             run.ClosePopups();
         },
         400, 4},
        {"closed, nothing is lost", 11, 0,
         [&](BoardRun& run) {
             // Restarts with the popup open and nothing claimed. The prize must still be there
             // when the lobby opens it again.
             run.Restart();
             run.stage.Run(1);
             run.Get<BeginnerBonusLobbyFeature>().Open();
             EXPECT_TRUE(run.WaitFor("beginner_bonus"));
             run.stage.Run(0.5);
             claim(run);
         },
         200, 2},
        {"the game ends with the claim", 11, 0,
         [&](BoardRun& run) {
             claim(run);
             // No time passes between the tap and the restart, so the payment can't depend on the
             // popup's animation.
             run.Restart();
         },
         200, 2},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        BoardRun run;
        // Set anew for each case, because one of them shortens the ad.
        TestAds::Get() = {.fills = true, .closesAfterSeconds = 7};
        // The services are looked up at each call, since some cases restart the game between two
        // calls.
        const auto balance = [&](const CurrencyId& id) { return run.Get<CurrencyService>().GetBalance(id); };
        const auto state = [&] { return run.Get<BeginnerBonusService>().State(); };
        while (run.controller->DisplayLevelNumber() < test.level) {
            run.controller->ForceNext();
            // Asked after each level, so that the bonus is already running when the hours pass
            // below.
            run.Get<BeginnerBonusService>().StartIfUnlocked();
        }
        // 60 hours exceed the limit of 48. With ten levels won that no longer matters, but with
        // seven the bonus has failed.
        run.stage.Frame(test.hours * 3600);
        run.Get<DailyLoginService>().MarkAutoOpenedToday();  // it would open, too
        run.stage.Run(1);
        EXPECT_EQ(state().kind,
                  test.level > 10 ? BeginnerBonusState::RewardReady : BeginnerBonusState::Failed);
        EXPECT_EQ(run.Get<BeginnerBonusLobbyFeature>().GetState().tag, test.level > 10 ? "10/10" : "7/10");
        run.Get<BeginnerBonusLobbyFeature>().Open();
        ASSERT_TRUE(run.WaitFor("beginner_bonus"));
        run.stage.Run(1);
        run.stage.SavePicture(fmt::format("bonus/{}", test.name));

        const std::int64_t coins = balance(CurrencyIds::Coins), magnets = balance(CurrencyIds::Magnet);
        test.collect(run);
        run.stage.Run(3);
        EXPECT_FALSE(run.IsOpen("beginner_bonus"));
        EXPECT_EQ(balance(CurrencyIds::Coins) - coins, test.coins);
        EXPECT_EQ(balance(CurrencyIds::Magnet) - magnets, test.magnets);
        // Once collected, the bonus is over and can't pay again.
        EXPECT_EQ(state().kind, BeginnerBonusState::Off);
    }
}

// Plays from the first popup to the prize by touches. Saves pictures in build/pictures/bonus.
TEST(BeginnerBonus, OpensByItselfWhenItBeginsAndWhenItIsWon) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 5) run.controller->ForceNext();
    run.stage.Run(1);
    // Other offers on the home screen come first.
    const auto winAndWait = [&] {
        run.controller->RaiseLevelCompletedForDebug();
        if (!run.WaitFor("win")) return false;
        run.stage.Run(2);
        run.TapText("win.next");
        // Each of the 40 tries taps another offer away or, if there is none, waits half a second.
        // That makes at most 20 seconds of waiting.
        for (int i = 0; i < 40 && !run.IsOpen("beginner_bonus"); ++i)
            if (!run.TapText("claim") && !run.TapText("tap_to_open")) run.stage.Run(0.5);
        run.stage.Run(1);
        return run.IsOpen("beginner_bonus");
    };
    ASSERT_TRUE(winAndWait());
    run.stage.SavePicture("bonus/first showing");
    EXPECT_TRUE(run.TapText("bonus.start"));
    // The start button leads straight to a board, not back to the home screen.
    EXPECT_FALSE(run.IsOpen("home"));
    run.stage.Run(1);

    EXPECT_FALSE(winAndWait()) << "already shown";
    run.stage.SavePicture("bonus/home");
    EXPECT_TRUE(run.PlayFromHome());
    while (run.controller->DisplayLevelNumber() < 10) run.controller->ForceNext();
    run.stage.Run(1);
    ASSERT_TRUE(winAndWait());
    EXPECT_TRUE(run.TapText("claim"));
    run.stage.SavePicture("bonus/claimed");

    auto events = SentEvents(run.stage.DataFolder());
    // The game sends many other events. Of its own, the bonus may send just one start and one end,
    // although its popup was shown twice.
    std::erase_if(events, [](const auto& event) { return !event.starts_with("beginner_bonus"); });
    EXPECT_THAT(events, testing::ElementsAre(R"(beginner_bonus_start {"level_goal":10})",
                                             testing::StartsWith(R"(beginner_bonus_end {"progress":1.0,)")));
}

TEST(BeginnerBonus, WrongDatesNeitherShortenNorRenewIt) {
    for (const auto year : {2000y, 2040y}) {
        SCOPED_TRACE(int(year));
        BoardRun run;
        while (run.controller->DisplayLevelNumber() < 8) run.controller->ForceNext();
        const auto today = Clock::Get().Now();
        // Restarts the game on the given date and reads the time left. Rounding to hours hides the
        // moments that the restart itself takes.
        const auto hoursLeftOn = [&](Clock::Moment date) {
            Clock::Get().SetNow(date);
            run.Restart();
            return std::chrono::round<std::chrono::hours>(run.Get<BeginnerBonusService>().State().remaining);
        };
        // Called only for its effect: the game has to run once on the wrong date before the right
        // one returns.
        hoursLeftOn(std::chrono::sys_days(year / 5 / 1));
        EXPECT_EQ(hoursLeftOn(today), 48h);
        hoursLeftOn(std::chrono::sys_days(year / 5 / 1));
        // A day later 24 of the 48 hours are left, so the detours through the wrong year haven't
        // renewed the time.
        EXPECT_EQ(hoursLeftOn(today + 24h), 24h);
    }
}

TEST(BeginnerBonus, NeverOpensTogetherWithTheCalendar) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 8) run.controller->ForceNext();
    run.Get<BeginnerBonusService>().StartIfUnlocked();
    // The calendar comes first. The restart at the end of the round then gives the bonus its turn.
    for (const char* view : {"calendar", "beginner_bonus"}) {
        run.Get<Navigation>().OpenScreen("home");
        EXPECT_TRUE(run.WaitFor(view)) << view;
        run.stage.Run(1);
        // The two values differ only if exactly one of the views is open.
        EXPECT_NE(run.IsOpen("calendar"), run.IsOpen("beginner_bonus"));
        run.Restart();
    }
}
