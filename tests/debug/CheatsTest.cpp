/*
 * Drives the debug overlay the way a tester would, with key presses, taps, a drag and typing, and
 * checks the effect on the game's services, the screen or the log. The fixture holds a BoardRun
 * that has been played forward to level 25 or beyond, with the debug tools added. Tap() finds an
 * element by its text, and Choose() builds on it for dropdowns. After run.Restart() services are
 * fetched again, and a test that still needs the overlay has to call AddDebugTools() once more.
 */
#include "board-views/themes/BoardViewProviders.h"
#include "boosters/BoosterManager.h"
#include "core-play/BoardRun.h"
#include "debug/DebugTools.h"
#include "debug/controls/DarkDropdownField.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "debug/overlay/DebugToolUI.h"
#include "engine/device/Keyboard.h"
#include "engine/ui/UIScroll.h"
#include "engine/ui/UIText.h"
#include "events/missions/DailyMissionsService.h"
#include "framework/time/ITimeProvider.h"
#include "outside/ads/TestAdNetwork.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "retention/wheel/LuckyWheelService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/chests/LevelChestProgressService.h"

#include <gtest/gtest.h>

namespace {

class Cheats : public testing::Test {
protected:
    Cheats() {
        while (run.controller->DisplayLevelNumber() < 25) run.controller->ForceNext();
        run.stage.Run(1);
        AddDebugTools();
    }

    // Needs the tools to be in the scene already, since the DebugToolUI that is found is used
    // straight away.
    bool IsOpen() { return Scenes::Get().Find<DebugToolUI>()->IsOverlayVisible(); }
    // The key toggles the overlay, so a caller that wants it open must know that it is closed now.
    void PressF1() {
        Keyboard::Get().Press("F1");
        run.stage.Frame();
        run.stage.Frame();
    }
    // Taps the element with this text.
    void Tap(std::string_view words) { Tap(words, Scenes::Get().Find<DebugToolUI>()->Object()); }
    void Tap(std::string_view words, const SceneObject& in) {
        Canvas::LayOutAll();
        const auto texts = in.FindAllBelow<UIText>();
        // The search runs from the back, so of several equal texts the last one is tapped.
        const auto text = std::find_if(texts.rbegin(), texts.rend(),
                                       [&](const UIText* each) { return each->Text() == words; });
        // A fatal assertion leaves just this helper. The test that called it goes on with its next
        // line.
        ASSERT_NE(text, texts.rend()) << words;
        const auto& rect = *(*text)->Object().Find<UIRect>();
        if (auto* const scroll = rect.Object().FindAbove<UIScroll>()) scroll->ShowInMiddle(rect);
        // Scrolling may have moved the rect, so the layout is settled again before its centre
        // becomes a screen point.
        Canvas::LayOutAll();
        run.stage.Tap(rect.ScreenPoint({0.5f, 0.5f}));
        run.stage.Frame();
    }
    // The first text of a field is its label and the second its current value. Tapping the value
    // unfolds the options, and the option is then looked for in the same field, so equal words
    // elsewhere can't be hit. If no label matches, nothing is tapped and nothing fails here.
    void Choose(std::string_view theme, std::string_view option) {
        for (const auto* field : Scenes::Get().FindAll<DarkDropdownField>()) {
            const auto texts = field->Object().FindAllBelow<UIText>();
            if (texts[0]->Text() != theme) continue;
            Tap(texts[1]->Text(), field->Object());
            Tap(option, field->Object());
        }
    }
    std::int64_t Coins() { return run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins); }

    BoardRun run;
};

TEST_F(Cheats, OpenByKeyAndByADraggableButton) {
    run.stage.SavePicture("cheats/closed");
    // Worked out anew at every call, because the drag and the restart both affect where the button
    // is.
    const auto middleOfButton = [] {
        Canvas::LayOutAll();
        return Scenes::Get()
            .Find<DebugToolUI>()
            ->Object()
            .FindChild("Activator")
            ->Find<UIRect>()
            ->ScreenPoint({0.5f, 0.5f});
    };
    EXPECT_FALSE(IsOpen());
    PressF1();
    EXPECT_TRUE(IsOpen());
    PressF1();
    EXPECT_FALSE(IsOpen());

    const glm::vec2 place{800, 700};
    run.stage.Drag(middleOfButton(), place, 0.2);
    EXPECT_FALSE(IsOpen()) << "it was only moved";
    run.Restart();
    AddDebugTools();
    run.stage.Frame();
    // The place has to outlive the restart, to within 80 units of where the drag ended.
    EXPECT_LT(glm::distance(middleOfButton(), place), 80);
    run.stage.Tap(middleOfButton());
    EXPECT_TRUE(IsOpen());
    for (const char* tab : {"Game", "Visual", "Rewards", "More"}) {
        Tap(tab);
        run.stage.SavePicture(fmt::format("cheats/{}", tab));
    }
    Tap("Close");
    EXPECT_FALSE(IsOpen());
}

TEST_F(Cheats, DoWhatTheySay) {
    auto& chest = run.Get<LevelChestProgressService>();
    auto& missions = run.Get<DailyMissionsService>();
    const std::int64_t coins = Coins();
    const auto theme = [&]<class Provider>(Provider& provider, std::string& seen) {
        return provider.ThemeResolved.Subscribe([&seen](const std::string& id) { seen = id; });
    };
    auto& boosters = run.Get<BoosterManager>();
    auto& coffee = run.Get<CoffeeBreakService>();
    TimedCount& spins = run.Get<LuckyWheelService>().Spins();
    // Gives the wheel spins to lose, so that the later check for 0 can't pass on a count that was
    // empty from the start.
    spins.Renew(5, 24h);
    const int coffees = coffee.CoffeeCount();
    // Counts cards that come one after another, by tapping the button until TapText() reports that
    // there is none left.
    const auto countCards = [&](const char* button) {
        run.stage.Run(0.5);
        int cards = 0;
        while (run.TapText(button)) ++cards;
        return cards;
    };
    // The subscriptions write into these strings by reference. The strings are declared ahead of
    // the array that holds the subscriptions, so they are destroyed after it.
    std::string balls, tiles;
    const Subscription listening[] = {theme(run.Get<BoardViewBallsProvider>(), balls),
                                      theme(run.Get<BoardViewTileProvider>(), tiles)};

    // One row of the table. A row with an option is a dropdown and must leave the overlay open,
    // while a row without one is a button that must close it.
    struct Cheat {
        const char *tab, *button;
        std::function<bool()> isDone;
        const char* option = nullptr;  // of a dropdown
    };
    // The order matters, as the rows share one game. Collectibles add up: 5 and then 20 make 25,
    // which fills two tiers and leaves 0. The tiles keep asian_white under the global asian_green,
    // because their own choice wins, until <config> returns both to vector_crystal. The break has
    // to start before it can be ended, and the win comes last, with the chest still filled to 9.
    const Cheat cheats[] = {
        {"Game", "Add 150 coins", [&] { return Coins() == coins + 150; }},
        {"Game", "Complete All Missions",
         [&] {
             return std::ranges::all_of(
                 missions.Missions(), [&](const auto& each) { return missions.IsMissionReadyToClaim(each); });
         }},
        {"Game", "Add Chest Progress +1", [&] { return chest.CurrentChestLevels() == 1; }},
        {"Game", "Reset Chest Progress", [&] { return chest.CurrentChestLevels() == 0; }},
        {"Game", "Fill Chest (Next Win Opens)", [&] { return chest.CurrentChestLevels() == 9; }},
        {"Game", "Start Next Event", [&] { return run.stage.HasLogged("gems_red Active tier 0/5"); }},
        {"Game", "Add 5 Collectible", [&] { return run.stage.HasLogged("tier 0/5 progress 5"); }},
        {"Game", "Add 20 Collectible", [&] { return run.stage.HasLogged("tier 2/5 progress 0"); }},
        {"Game", "Log Current Event",
         [&] { return run.stage.LogLines().back().starts_with("[CollectEventCheat] gems_red"); }},
        {"Visual", "tile", [&] { return tiles == "asian_white"; }, "asian_white"},
        {"Visual", "Global Theme", [&] { return balls == "asian_green" && tiles == "asian_white"; },
         "asian_green"},
        {"Visual", "Global Theme", [&] { return balls == "vector_crystal" && tiles == "vector_crystal"; },
         "<config>"},
        {"More", "3 of each booster", [&] { return boosters.GetCount(BoosterType::Blaster) == 5; }},
        {"Rewards", "A coffee", [&] { return coffee.CoffeeCount() == coffees + 1; }},
        {"Rewards", "A coffee break", [&] { return coffee.IsBreakActive(); }},
        {"Rewards", "End the break", [&] { return !coffee.IsBreakActive(); }},
        {"More", "Coffee Break", [&] { return !coffee.HasUsageHistory(); }},
        {"More", "Lucky Wheel", [&] { return spins.IsOver() && spins.Get() == 0; }},
        {"More", "Mediation Debugger",
         [&] {
             auto& ads = run.Get<TestAdNetwork>();
             const bool isSeen = ads.IsDebuggerSeen();
             // Puts the debugger away again, so that it isn't left showing for the rows that
             // follow.
             ads.ShowDebugger(false);
             return isSeen;
         }},
        {"More", "All Tutorials", [&] { return countCards("tutorial.got_it") == 14; }},
        {"More", "All Booster Cards", [&] { return countCards("claim") == 3; }},
        {"More", "Level Against Time",
         [] { return Scenes::Get().Find<GameController>(true)->IsLevelTimerArmed(); }},
        {"Game", "Win Active Level", [&] { return run.WaitFor("win"); }},
    };
    for (const Cheat& cheat : cheats) {
        // After a dropdown row the overlay is still open, and pressing the key would close it.
        if (!IsOpen()) PressF1();
        Tap(cheat.tab);
        cheat.option ? Choose(cheat.button, cheat.option) : Tap(cheat.button);
        EXPECT_TRUE(cheat.isDone()) << cheat.button;
        EXPECT_EQ(IsOpen(), cheat.option != nullptr) << cheat.button;
    }
    run.stage.Run(2);
    run.TapText("win.next");
    EXPECT_TRUE(run.WaitFor("chest_overlay", 20)) << "the chest was full";
}

TEST_F(Cheats, PayTheRewardThatWasTyped) {
    const std::int64_t coins = Coins();
    PressF1();
    Tap("Rewards");
    Tap("dl_day_1");
    // Eight backspaces clear the eight characters of dl_day_1. The ü takes two bytes in UTF-8, yet
    // one backspace must remove it whole. The spaces around the id must be dropped as well, since
    // the log line expected below has none.
    Keyboard::Get().Type(std::string(8, '\b') + " lp_game_endü\b ");
    run.stage.Frame();
    run.stage.SavePicture("cheats/typing");
    Tap("Apply");
    Tap("Show Reward By Id");
    EXPECT_TRUE(run.stage.HasLogged("Presenting 'lp_game_end' (1 rewards)"));
    run.stage.Run(5);
    EXPECT_EQ(Coins(), coins + 10);
}

TEST_F(Cheats, TakeANewPageWhileTheGameRuns) {
    // Being static, the page lives until the process ends and so outlasts this test.
    static const DebugPage page([](DebugToolBuilder& tools) {
        tools.AddButton("Ungrouped", [] { Log::Message("An ungrouped tool"); });
    });
    // The fixture added the tools before this page existed, so the overlay is built again to take
    // it in.
    Scenes::Get().Find<DebugToolUI>()->BuildUI();
    PressF1();
    run.stage.SavePicture("cheats/Default");
    Tap("Ungrouped");
    EXPECT_TRUE(run.stage.HasLogged("An ungrouped tool"));
    EXPECT_TRUE(IsOpen());
    Tap("Game");
    Tap("Add 150 coins");
    EXPECT_FALSE(IsOpen());
}

TEST_F(Cheats, KeepTheClockOffsetAfterARestart) {
    const DateTime before = run.Get<ITimeProvider>().Now();
    PressF1();
    Tap("Game");
    Tap("A day later");
    run.Restart();
    // The provider is fetched anew after the restart. The hour of slack covers the time that
    // passes during the test itself.
    const TimeSpan passed = run.Get<ITimeProvider>().Now() - before;
    EXPECT_TRUE(passed >= 24h && passed < 25h);
}

}  // namespace
