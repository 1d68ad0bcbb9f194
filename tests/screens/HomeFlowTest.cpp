/*
 * Plays the way from a won level through the win screen to the home screen and on to the next
 * level, and checks what the player is paid, sees and can tap. A run first skips to the level that
 * a case needs, sets the chest progress or ads, and then raises the win through the controller.
 * Time passes only while the stage runs, so the waits between taps decide which phase of the flow
 * a test meets. Expected payments are differences from balances read before the win.
 */
#include "SharedCode/Configs/GeneralConfig.h"
#include "core-play/BoardRun.h"
#include "engine/device/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"
#include "events/season/SeasonService.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/levels/LevelProgressionService.h"
#include "outside/SentEvents.h"
#include "outside/ads/TestAdNetwork.h"
#include "outside/ads/TestAds.h"
#include "outside/liveops/BackendLine.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/chests/LevelChestProgressService.h"
#include "rewards/counters/CurrencyCounterView.h"
#include "screens/GameScreens.h"
#include "screens/home/WisdomService.h"
#include "screens/win/LevelCompleteScreen.h"
#include "screens/win/WinScreen.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// Plays from a won level to the home screen. Saves its pictures in build/pictures/home-flow.
TEST(HomeFlow, AWinIsCelebratedCountedAndPaid) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 15) run.controller->ForceNext();
    // Nine levels are counted already, so this win is the tenth and fills the chest.
    run.Get<LevelChestProgressService>().SetCurrentChestLevels(9);
    const std::int64_t coins = run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins);
    run.stage.Run(1);
    run.controller->RaiseLevelCompletedForDebug();
    ASSERT_TRUE(run.WaitFor("win"));
    int picture = 0;
    // Takes a picture after each step and numbers them on across calls: the first call saves 00 to
    // 02, the second goes on with 03 to 07.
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
    // Only a lower bound: 10 coins are the prize, and the claimed chest may add more.
    EXPECT_GE(run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), coins + 10);
    EXPECT_GT(run.Get<WisdomService>().WisdomPoints(), 0);
}

static std::int64_t Coins(BoardRun& run) {
    return run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins);
}

// Prize and wisdom are paid exactly once, however the player leaves the win screen.
TEST(HomeFlow, AWinPaysExactlyOnce) {
    constexpr int Prize = 10, Chest = 50;  // on the map, after the fifth level
    struct Way {
        const char* name;
        int level;  // home opens from the fourth on
        // What the player does on the open win screen. Left empty, the screen has to close by
        // itself.
        std::function<void(BoardRun&)> go;
        int coins = Prize;
        const char* view = "win";
    };
    const auto next = [](BoardRun& run) { run.TapText("win.next"); };
    const auto watch = [](BoardRun& run) {
        run.TapText("x2");
        // Longer than the 7 seconds of an ad, so the ad is over and its reward has arrived.
        run.stage.Run(9);
    };
    // After level 5, a restart or kill also brings the 50 coins of the chest on the map, 60 in
    // total, because the next start pays what is owed. Without one, the chest isn't paid yet when
    // the balance is read, so only the prize counts. Level 6 has no such chest: killed after the
    // ad, it gives 2 * 10 = 20.
    const Way ways[] = {
        {"it flies over the next board", 1, next},
        {"home pays it", 5, next},
        {"doubled by an ad", 5, watch, 2 * Prize},
        {"an ad that closes early, then without", 5,
         [&](BoardRun& run) {
             // Shorter than the ad's full 7 seconds, so it earns no doubling. The win screen must
             // stay open and still pay the plain prize through "Next".
             TestAds::Get().closesAfterSeconds = 2;
             watch(run);
             EXPECT_TRUE(run.IsOpen("win"));
             next(run);
         }},
        {"the game ends while it is celebrated", 5, [](BoardRun& run) { run.Restart(); }, Prize + Chest},
        {"it is killed there", 5, [](BoardRun& run) { run.Kill(); }, Prize + Chest},
        {"it is killed after the ad", 6,
         [&](BoardRun& run) {
             watch(run);
             run.Kill();
         },
         2 * Prize},
        {"the game ends before home has paid", 5,
         [&](BoardRun& run) {
             next(run);
             EXPECT_TRUE(run.WaitFor("home"));
             run.Restart();
         },
         Prize + Chest},
        {"a screen that doesn't show it", 5, next, Prize, "win_plain"},
        {"one that closes by itself", 5, nullptr, Prize, "win_plain"},
    };
    for (const Way& way : ways) {
        SCOPED_TRACE(way.name);
        BoardRun run;
        // The ads are shared by all runs in the process. Setting them anew here undoes the 2
        // seconds that an earlier way may have left behind.
        TestAds::Get() = {.fills = true, .closesAfterSeconds = 7};
        while (run.controller->DisplayLevelNumber() < way.level) run.controller->ForceNext();
        run.stage.Run(1);
        const std::int64_t before = Coins(run);
        const int wisdom = run.Get<WisdomService>().WisdomPoints();
        // Wisdom is due only for a win that goes through the controller and leads to home. Levels
        // 1 to 3 go straight to the next board, and "win_plain" is opened directly as a popup.
        const bool leadsHome = way.level > 3 && way.view == std::string_view("win");
        if (way.view == std::string_view("win"))
            run.controller->RaiseLevelCompletedForDebug();
        else
            run.Get<Navigation>().OpenPopup(
                way.view, WinScreenModel{.leavesRewardsForHome = true, .closesByItself = !way.go});
        ASSERT_TRUE(run.WaitFor(way.view));
        run.stage.Run(3);
        if (way.go) way.go(run);
        // Leaves time for the screen to close and for home or the next board to pay, also after a
        // restart.
        run.stage.Run(8);
        EXPECT_FALSE(run.IsOpen(way.view));
        EXPECT_EQ(Coins(run) - before, way.coins);
        // Wisdom follows the same rule as coins: exactly one increase for the level, whether the
        // run was restarted, killed or played through.
        EXPECT_EQ(run.Get<WisdomService>().WisdomPoints() - wisdom,
                  leadsHome ? WisdomService::GetWisdomIncrease(way.level) : 0);
    }
}

// The chest on the map is paid even if the player leaves home before the owl has come to it.
TEST(HomeFlow, TheRoadsChestIsPaidHoweverThePlayerLeaves) {
    for (const bool quits : {false, true}) {
        SCOPED_TRACE(quits ? "quits in the moment of the win" : "plays on from a popup");
        BoardRun run;
        while (run.controller->DisplayLevelNumber() < 5) run.controller->ForceNext();
        run.stage.Run(1);
        const std::int64_t before = Coins(run);
        // Home is asked for before the win is raised, so both compete in the same moment.
        if (quits) run.controller->HandleHomeScreen();
        run.controller->RaiseLevelCompletedForDebug();
        ASSERT_TRUE(run.WaitFor("win"));
        run.stage.Run(1);
        run.TapText("win.next");
        // The player who quits lets home run for 8 seconds. The other one starts the next level
        // right after the tap, before the map can show its chest.
        if (quits)
            run.stage.Run(8);
        else
            run.Get<GameScreens>().OnPlay();
        run.stage.Run(2);
        // The prize of 10 and the chest of 50, the same sums as in the test above.
        EXPECT_EQ(Coins(run) - before, 60);
    }
}

// Both layouts show the same news, each in its own order, and then the Play button works.
TEST(HomeFlow, BothLayoutsLeadFromAWinToTheNextLevel) {
    // Stands in for the game's config provider, so that one flag chooses the layout. Each call
    // hands out its own copy, so callers can't change the one kept here.
    struct Layout final : IConfigProvider<GeneralConfig> {
        explicit Layout(bool hasMap) {
            general.endGameFlowWithRewards = true;
            general.homeScreenNewView = hasMap;
        }
        ConfigOf<GeneralConfig> GetConfig() override {
            return std::make_shared<const GeneralConfig>(general);
        }
        GeneralConfig general;
    };
    for (const bool hasMap : {false, true}) {
        SCOPED_TRACE(hasMap ? "saga" : "control");
        BoardRun run([hasMap](ContainerBuilder& services) {
            services.Add<Layout>(hasMap).As<IConfigProvider<GeneralConfig>>();
        });
        while (run.controller->DisplayLevelNumber() < 5) run.controller->ForceNext();
        run.Get<LevelChestProgressService>().SetCurrentChestLevels(9);
        const std::int64_t coins = Coins(run);
        const int wisdom = run.Get<WisdomService>().WisdomPoints();
        run.controller->RaiseLevelCompletedForDebug();
        ASSERT_TRUE(run.WaitFor("win"));
        run.stage.Run(2);
        run.TapText("win.next");
        ASSERT_TRUE(run.WaitFor("home"));

        // The views in the order they appear. A view that stays open over many frames is entered
        // once, because only a change from the last entry is recorded.
        std::vector<std::string> shown;
        // Stops as soon as the chest is open, or gives up after 20 seconds.
        const bool leadsOn = run.stage.RunUntil(
            [&] {
                for (const char* view : {"wisdom_progress", "chest_overlay"})
                    if (run.IsOpen(view) && (shown.empty() || shown.back() != view)) shown.emplace_back(view);
                return !shown.empty() && shown.back() == "chest_overlay";
            },
            20);
        EXPECT_TRUE(leadsOn);
        EXPECT_EQ(shown, hasMap ? std::vector<std::string>({"wisdom_progress", "chest_overlay"})
                                : std::vector<std::string>({"chest_overlay"}));
        // Home shows the old balance plus the prize of 10. The chest's coins must not show before
        // it is opened, or the counter would give its content away.
        const auto* counter = Scenes::Get().FindAll<CurrencyCounterView>().back();
        EXPECT_EQ(counter->Object().FindBelow<UIText>()->Text(), std::to_string(coins + 10))
            << "what a closed chest holds isn't shown yet";
        EXPECT_TRUE(run.PlayFromHome());
        EXPECT_EQ(run.controller->DisplayLevelNumber(), 6);
        // The chest was never claimed by hand here: pressing Play has to pay it. Its amount isn't
        // fixed, so more than the prize is enough.
        EXPECT_GT(Coins(run), coins + 10) << "the chest has coins, too";
        EXPECT_EQ(run.Get<WisdomService>().WisdomPoints(), wisdom + WisdomService::GetWisdomIncrease(5));
        // The tenth win filled the chest, and counting starts again from zero.
        EXPECT_EQ(run.Get<LevelChestProgressService>().CurrentChestLevels(), 0);
    }
}

// Leaves the win screen half a second after it opened and returns without waiting for what
// follows, so that callers can look at the first moments of home.
static void WinAndGoOn(BoardRun& run) {
    run.stage.Run(1);
    run.controller->RaiseLevelCompletedForDebug();
    EXPECT_TRUE(run.WaitFor("win"));
    run.stage.Run(0.5);
    run.TapText("win.next");
}

// Players wait for this after every level.
TEST(HomeFlow, PlayAnswersSoonAfterAWin) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 24) run.controller->ForceNext();
    WinAndGoOn(run);
    ASSERT_TRUE(run.IsOpen("home"));
    // Finds the Play button through the term of its label, which doesn't depend on the language. A
    // text with this term must exist, which the assertion that home is open ensures.
    const auto answers = [] {
        const auto texts = Scenes::Get().FindAll<LocalText>();
        const auto play = std::ranges::find(texts, "home.play", &LocalText::Term);
        return (*play)->Object().FindAbove<Button>()->IsInteractable();
    };
    // Proves that the wait below measures something: the button is still locked at first and must
    // unlock within 4 seconds.
    EXPECT_FALSE(answers());
    EXPECT_TRUE(run.stage.RunUntil(answers, 4));
}

// Elements that appear later take no taps before. The season takes them once it has counted its tokens.
TEST(HomeFlow, TapsRightAfterAWinDoWhatTheyShow) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 15) run.controller->ForceNext();
    // Puts 41 tokens into the season's wallet before the win, so that home has something to count.
    Preferences::Get().SetInt(run.Get<SeasonService>().Config().walletKey, 41);
    WinAndGoOn(run);
    ASSERT_TRUE(run.WaitFor("wisdom_progress"));
    ASSERT_TRUE(run.stage.RunUntil([&] { return !run.IsOpen("wisdom_progress"); }));
    // The total may be missing or hidden while the counting goes on, so the end of the list is
    // checked before the text is used.
    const auto hasCounted = [] {
        const auto texts = Scenes::Get().FindAll<LocalText>();
        const auto total = std::ranges::find(texts, "season.total", &LocalText::Term);
        return total != texts.end() && (*total)->Object().IsActive();
    };
    run.stage.Run(0.4);
    EXPECT_FALSE(hasCounted());
    // The season must ignore this tap while it counts. The tap on the settings right after it does
    // work, which shows that home as a whole isn't blocked.
    run.stage.Tap({540, 1500});
    run.stage.Run(0.2);
    EXPECT_FALSE(run.IsOpen("season"));
    run.stage.Tap({980, 2264});
    run.stage.Run(0.2);
    EXPECT_TRUE(run.IsOpen("settings"));
    // The settings would otherwise cover the season when it is tapped below.
    run.ClosePopups();

    EXPECT_TRUE(run.stage.RunUntil(hasCounted, 5));
    run.stage.SavePicture("home-flow/season-total");
    EXPECT_TRUE(run.TapText("season.total"));
    EXPECT_TRUE(run.IsOpen("season"));
}

// Early ones were meant for the board or for a chest, not for "Next" or an ad.
TEST(HomeFlow, WhatOpensByItselfIgnoresEarlyTaps) {
    BoardRun run;
    // With ads available, an early tap on "x2" that got through would really start one, and the
    // check for a showing ad would notice.
    TestAds::Get() = {.fills = true, .closesAfterSeconds = 7};
    while (run.controller->DisplayLevelNumber() < 15) run.controller->ForceNext();
    run.stage.Run(1);
    // Tries in each step until the view is open and the button can be tapped, so the tap lands at
    // the first possible moment. The view must survive it and no ad may start.
    const auto tapEarly = [&](const char* view, const char* button) {
        // The view is checked first, because "x2" stands on the win screen as well as on the
        // chest.
        const auto tap = [&] { return run.IsOpen(view) && run.TapText(button); };
        EXPECT_TRUE(run.stage.RunUntil(tap, 12));
        EXPECT_TRUE(run.IsOpen(view)) << button;
        EXPECT_FALSE(run.Get<TestAdNetwork>().Showing()) << button;
    };
    run.controller->RaiseLevelCompletedForDebug();
    tapEarly("win", "x2");
    run.TapText("win.next");
    tapEarly("claim_chest", "x2");
    run.TapText("claim");
    tapEarly("rate_us", "rating.rate");
}

// A chest or card doesn't cover what the player has just opened.
TEST(HomeFlow, WhatOpensByItselfWaitsForOpenPopups) {
    struct Way {
        int level;
        const char* popup;
        glm::vec2 icon;
        const char* next;  // opens by itself
    };
    for (const Way& way : {Way{15, "lucky_wheel", {126, 1870}, "claim_chest"},  // on the road
                           Way{16, "settings", {980, 2264}, "chest_overlay"},
                           Way{16, "lucky_wheel", {126, 1870}, "rate_us"}}) {
        SCOPED_TRACE(way.next);
        BoardRun run;
        while (run.controller->DisplayLevelNumber() < way.level) run.controller->ForceNext();
        // With 9 the win fills this chest and "chest_overlay" comes up. The other two cases set 0,
        // so that it can't appear in place of the view they wait for.
        run.Get<LevelChestProgressService>().SetCurrentChestLevels(
            way.next == std::string_view("chest_overlay") ? 9 : 0);
        WinAndGoOn(run);
        // Repeats the tap until the popup is open, since icons may not take taps right after a
        // win. Once it is open, no further tap is sent that could hit something inside it.
        const auto tapIcon = [&] {
            if (!run.IsOpen(way.popup)) run.stage.Tap(way.icon);
            return run.IsOpen(way.popup);
        };
        ASSERT_TRUE(run.stage.RunUntil(tapIcon));
        // Long enough for the next view to come up if it didn't wait. It may appear only after the
        // popup has been closed.
        run.stage.Run(6);
        EXPECT_FALSE(run.IsOpen(way.next));
        run.ClosePopups(way.next);
        EXPECT_TRUE(run.WaitFor(way.next));
    }
}

// Before its tokens lie on a board.
TEST(HomeFlow, TheSeasonAppearsWithTheWinThatUnlocksIt) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 10) run.controller->ForceNext();
    WinAndGoOn(run);
    ASSERT_TRUE(run.WaitFor("home"));
    // Taps again in each step for up to 6 seconds, because the season may arrive on home some time
    // after the other elements.
    EXPECT_TRUE(run.stage.RunUntil([&] { return run.TapText("Season") && run.IsOpen("season"); }, 6));
}

// The screen for games without a home screen: first stars, then the rewards of the win, then the next level.
TEST(HomeFlow, ASingleScreenCanShowTheWholeWin) {
    BoardRun run;
    const int wisdom = run.Get<WisdomService>().WisdomPoints();
    auto& chest = run.Get<LevelChestProgressService>();
    // Has to be set before the win is processed below: the tenth level then fills the chest, and
    // the result goes into the model.
    chest.SetCurrentChestLevels(9);
    // The model is put together by hand, since no win is raised on the board. Wisdom and chest
    // therefore have to be handled by this screen alone.
    LevelCompleteModel model{.completedLevel = 8};
    model.results.chest = chest.ProcessWin(8);
    run.Get<Navigation>().OpenPopup("level_complete", std::move(model));
    run.stage.Run(2);
    run.stage.SavePicture("level-complete/stars");
    EXPECT_TRUE(run.WaitFor("chest_overlay", 15));
    run.stage.RunUntil([&] { return run.TapText("tap_to_open"); });
    // The claim is repeated until the overlay is gone, as a tap during its animation may have no
    // effect.
    run.stage.RunUntil([&] { return run.TapText("claim") && !run.IsOpen("chest_overlay"); });
    run.stage.Run(4);
    run.stage.SavePicture("level-complete/results");
    EXPECT_EQ(run.Get<WisdomService>().WisdomPoints(), wisdom + WisdomService::GetWisdomIncrease(8));
    EXPECT_TRUE(run.TapText("home.play"));
    EXPECT_FALSE(run.IsOpen("level_complete"));
}

// The game ships with fifty levels. After them, players who were never online are told why they can't go on.
TEST(HomeFlow, WithoutANextLevelHomeStaysAndSaysWhy) {
    // A line without any connection: nothing can be sent, and receiving reports neither a message
    // nor a lost connection. The game thus gets no levels beyond its own.
    struct DeadLine final : IBackendLine {
        void Open(const BrindlemoorGlobalOptions&) override {}
        void Close() override {}
        bool Send(std::string) override { return false; }
        Result<std::optional<std::string>, ConnectionLost> Receive() override {
            return Result<std::optional<std::string>, ConnectionLost>::Success(std::nullopt);
        }
    };
    BoardRun run([](ContainerBuilder& services) { services.Add<DeadLine>().As<IBackendLine>(); });
    run.controller->HandleHomeScreen();
    ASSERT_TRUE(run.WaitFor("home"));
    run.stage.Run(1);
    // 51 is the first number after the fifty levels. It is set once home is open, so that only the
    // tap on Play runs into the missing level.
    run.Get<LevelProgressionService>().SetCurrentLevelNumber(51);
    EXPECT_TRUE(run.TapText("home.play"));
    EXPECT_TRUE(run.IsOpen("no_internet"));
    // The message lies over home rather than replacing it, so the player isn't sent to an empty
    // board.
    EXPECT_TRUE(run.IsOpen("home"));
    EXPECT_THAT(SentEvents(run.stage.DataFolder()),
                testing::Contains(R"(lo_no_internet {"placement":"play_button","errorCode":1})"));
}
