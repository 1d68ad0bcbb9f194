/*
 * Tests the daily missions in a running game: what a day offers, how playing moves missions
 * forward, what claims and chests give and what the player sees. Dates are set on the global
 * clock, and a short run of the stage lets the game notice the new day. Some tests store a
 * DailyMissionsState in the preferences and restart, so that the service loads just the missions
 * they need. Such a state has to carry today's date, since missions of another day are replaced.
 * One test builds its own service and tracker beside the game's.
 */
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "boosters/BoosterManager.h"
#include "core-play/BoardRun.h"
#include "engine/device/Preferences.h"
#include "engine/ui/UIText.h"
#include "events/missions/DailyMissionsService.h"
#include "events/missions/DailyMissionsTracker.h"
#include "framework/json/WholeJson.h"
#include "framework/texts/ITexts.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/chests/LevelChestProgressService.h"
#include "screens/GameScreens.h"
#include "screens/home/HomeScreen.h"

#include <set>

namespace {

// Days are those of May 2030, in which the 6th is a Monday.
void SetDate(int day, std::chrono::seconds timeOfDay) {
    using namespace std::chrono;
    Clock::Get().SetNow(sys_days(2030y / May / day) + timeOfDay);
}

// Returns copies, so a list taken on one day can still be compared after the service has replaced
// its missions.
std::vector<std::string> IdsOf(const DailyMissionsService& missions) {
    std::vector<std::string> ids;
    for (const MissionProgress& mission : missions.Missions()) ids.push_back(mission.id);
    return ids;
}

// Null if the day has no mission of this type. The config must still define each mission of the
// day.
const MissionProgress* Find(const DailyMissionsService& missions, DailyMissionType type) {
    for (const MissionProgress& mission : missions.Missions())
        if (missions.Config().Find(mission.id)->type == type) return &mission;
    return nullptr;
}

}  // namespace

TEST(DailyMissions, AWeekOfMissions) {
    BoardRun run;
    SetDate(6, 9h);
    run.stage.Run(1.1);
    auto& missions = run.Get<DailyMissionsService>();
    const auto monday = IdsOf(missions);
    ASSERT_EQ(monday.size(), 10u);
    int points = 0;
    for (const std::string& id : monday) points += missions.Config().Find(id)->points;
    EXPECT_EQ(points, 100);

    std::vector<std::string> ready;
    const auto listening = missions.OnMissionReadyToClaim.Subscribe([&](auto& id) { ready.push_back(id); });
    EXPECT_FALSE(missions.TryClaim(monday[0])) << "nothing is done yet";
    missions.CompleteAllMissionsForDebug();
    EXPECT_GE(ready.size(), 9u) << "opening the game may have been one of them";
    // Each mission gives its points once, so ten claims and their refused repeats end at exactly
    // 100.
    for (const std::string& id : monday) {
        EXPECT_TRUE(missions.TryClaim(id));
        EXPECT_FALSE(missions.TryClaim(id)) << "only once";
    }
    EXPECT_EQ(missions.Points(), 100);
    EXPECT_TRUE(missions.HasPendingRewards()) << "the chests are still closed";

    auto& currencies = run.Get<CurrencyService>();
    const std::int64_t coins = currencies.GetBalance(CurrencyIds::Coins);
    // Midnight passes while the last chest pays its coins, which must not affect the new day.
    SetDate(7, 0s);
    // The clock already shows the 7th, but no frame has run since. The chest is therefore still
    // paid from the 100 points of the 6th, and only then do the new missions, 0 points and closed
    // chests appear.
    const auto rewards = missions.TryOpenMilestone(2);
    ASSERT_TRUE(rewards);
    EXPECT_EQ(currencies.GetBalance(CurrencyIds::Coins), coins + 100);
    EXPECT_NE(IdsOf(missions), monday);
    EXPECT_EQ(missions.Points(), 0);
    EXPECT_FALSE(missions.HasReadyMilestone());
    for (int chest = 0; chest < 3; ++chest) {
        EXPECT_FALSE(missions.IsMilestoneOpened(chest));
        EXPECT_FALSE(missions.TryOpenMilestone(chest));
    }

    // Progress survives a restart on the same day, and is gone days later.
    missions.ReportProgress(missions.Config().Find(missions.Missions()[0].id)->type, 1'000'000'000'000,
                            missions.Config().Find(missions.Missions()[0].id)->detail);
    // The amount reported above doesn't fit into 32 bits and more than finishes the mission. The
    // claim after the restart relies on that progress having been stored.
    const std::string first = missions.Missions()[0].id;
    const auto tuesday = IdsOf(missions);
    run.Restart();
    SetDate(7, 20h);
    run.stage.Run(1.1);
    // Fetched anew, as the earlier reference belongs to the game before the restart.
    auto& again = run.Get<DailyMissionsService>();
    EXPECT_EQ(IdsOf(again), tuesday);
    EXPECT_TRUE(again.TryClaim(first));
    SetDate(11, 8h);
    run.stage.Run(1.1);
    EXPECT_NE(IdsOf(again), tuesday);
    EXPECT_EQ(again.Points(), 0);
    // Not each day includes this type. If it does, it already stands at 1, because the game is
    // open.
    if (const auto* opened = Find(again, DailyMissionType::OpenAppToday)) EXPECT_EQ(opened->currentAmount, 1);
    for (const MilestonePool& chest : again.Config().chests)
        for (const auto& variant : chest.variants)
            EXPECT_FALSE(run.Get<RewardService>().GetRewards(variant.reward).empty());

    // An update has removed a mission of the day. The others stay, and all are still worth 100 points.
    again.CompleteAllMissionsForDebug();
    // Leaves out one of the ten finished missions at a time and builds a service on the same
    // stored state. The replacement isn't finished, so 9 can be claimed, and it has to be worth as
    // much as the removed one to keep the sum at 100.
    for (const std::string& removed : IdsOf(again)) {
        DailyMissionsConfig config = again.Config();
        std::erase_if(config.missions, [&](const auto& mission) { return mission.id == removed; });
        const DailyMissionsService updated(config, run.Get<AnalyticsManager>(), run.Get<RewardService>(),
                                           run.Get<RewardHandler>());
        int kept = 0, points = 0;
        for (const MissionProgress& mission : updated.Missions()) {
            kept += updated.IsMissionReadyToClaim(mission);
            points += config.Find(mission.id)->points;
        }
        EXPECT_EQ(kept, 9) << removed;
        EXPECT_EQ(points, 100) << removed;
    }

    // A damaged state is replaced by new missions.
    Preferences::Get().SetText("daily_missions_state", "{\"Pts\":");
    run.Restart();
    EXPECT_EQ(run.Get<DailyMissionsService>().Missions().size(), 10u);
}

// A separate service with one mission of each type observes the level.
TEST(DailyMissions, LevelsReportProgress) {
    using enum DailyMissionType;
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 8) run.controller->ForceNext();
    DailyMissionsConfig config;
    // One mission for each type in the order of the enum, which makes int(type) its index as well.
    // The target of 1000 is far above what this test reaches, so no amount is cut off by it.
    for (int type = 0; type <= int(CompleteOtherMissionsToday); ++type)
        config.missions.push_back(
            {.id = std::to_string(type), .type = DailyMissionType(type), .amount = 1000});
    config.missions[int(CollectBallsOfColor)].detail.color = ElementColor::Red;
    config.missions[int(ClosePiecesOfColor)].detail.color = ElementColor::Red;
    config.missions[int(CompleteLevelUnderTime)].detail.number = 100;
    // High enough for the day to take all of them, since amount() below finds a mission by its
    // index.
    config.missionsPerDay = 100;
    // The separate service uses the same key as the game's own. The stored text is removed so that
    // it starts with the missions above, and is put back at the end.
    const auto stored = Preferences::Get().GetText("daily_missions_state");
    Preferences::Get().Delete("daily_missions_state");
    DailyMissionsService missions(config, run.Get<AnalyticsManager>(), run.Get<RewardService>(),
                                  run.Get<RewardHandler>());
    // Declared after missions, which it reports to, and so destroyed before it.
    DailyMissionsTracker tracker(missions, *run.controller, *run.board, run.Get<BoosterManager>(),
                                 run.Get<CurrencyService>(), run.Get<LevelChestProgressService>(),
                                 run.Get<AdsManager>(), run.Get<NavigationTree>());
    tracker.Initialize();
    // Leads the red piece over both red balls, at 2,0 and 3,0. The CY piece stays, so the level
    // isn't won yet.
    const auto play = [&] {
        run.WaitForBoard();
        run.Press({0, 0});
        run.MoveTo({3, 0});
        run.stage.Release();
    };
    constexpr std::string_view Level = "v1;g=4,2;p=1:RE2@0,0|1:CY1@0,1;b=RE@3,0|RE@2,0|CY@3,1";
    // Loading a level, even twice, doesn't count as a match until the board is touched.
    run.Load(Level);
    run.Load(Level);
    const auto amount = [&](DailyMissionType type) { return missions.Missions()[int(type)].currentAmount; };
    EXPECT_EQ(amount(PlayMatches), 0) << "nothing was touched yet";
    // Two magnets are taken away, so that Press has to buy one with the coins added here.
    // Cancelling leaves it unused, and the level still counts as won without boosters.
    run.Get<CurrencyService>().Add(CurrencyIds::Coins,
                                   *run.Get<BoosterManager>().GetPrice(BoosterType::Magnet));
    run.Get<CurrencyService>().Remove(CurrencyIds::Magnet, 2);
    run.Get<BoosterManager>().Press(BoosterType::Magnet);
    run.Get<BoosterManager>().CancelBooster();
    // With nine levels counted for the chest, the win below opens it.
    run.Get<LevelChestProgressService>().SetCurrentChestLevels(9);
    play();
    run.Load(Level);  // restarted
    // The settings stay open for 200 seconds, twice the limit of 100 given to
    // CompleteLevelUnderTime. That mission is still fulfilled, because this time doesn't count.
    run.Open("settings");
    run.stage.Frame(200);
    run.ClosePopups();
    play();
    run.stage.Run(1);
    run.Drag({{0, 1}, {3, 1}});
    run.stage.Run(3);
    run.TapText("win.next");
    EXPECT_TRUE(run.WaitFor("chest_overlay"));
    tracker.Dispose();

    // The first attempt takes 2 red balls and closes 1 piece; the second takes 2 red and 1 CY ball
    // and closes 2 pieces. Counts within a level go on after a restart: 2 + 3 = 5 balls, 4 of them
    // red and in a row, and 3 pieces. The restart spoils the missions about restarts and first
    // tries, but it isn't a fail. The settings don't count as the pause menu.
    const std::pair<DailyMissionType, int> expected[] = {
        {PlayMatches, 1},
        {CollectBallsAnyColor, 5},
        {CollectBallsOfColor, 4},
        {EatBallsInOneLevel, 5},
        {EatSameColourBallsInRow, 4},
        {EatSameColourBallsInOneLevel, 4},
        {EatColorsInOneLevel, 2},
        {ClosePiecesAnyColor, 3},
        {ClosePiecesOfColor, 2},
        {CloseSameColorPiecesMax, 2},
        {CompleteLevels, 1},
        {CompleteLevelUnderTime, 1},
        {BeatLevelWithoutRestart, 0},
        {BeatLevelsOnFirstTry, 0},
        {BeatLevelsInRowWithoutRestart, 0},
        {BeatLevelsWithoutFails, 1},
        {BeatLevelsWithoutBoosters, 1},
        {BeatLevelsUsingOnlyOneBooster, 0},
        {BuyBoostersWithCoins, 1},
        {OpenLevelChestScreen, 1},
        {OpenPauseMenu, 0},
    };
    for (const auto& [type, wanted] : expected) EXPECT_EQ(amount(type), wanted) << int(type);
    Preferences::Get().SetText("daily_missions_state", stored);
}

// Short levels add up. Popups and the home screen above a loaded level don't count.
TEST(DailyMissions, PlayTimeCountsInLevelsOnly) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 18) run.controller->ForceNext();
    run.stage.Run(1);
    // Holds a single mission without progress, so it is found at index 0 after the restart.
    const DailyMissionsState day{.dateIso = DailyMissionsService::Today(),
                                 .missions = {{.id = "mission.play_minutes"}}};
    Preferences::Get().SetText("daily_missions_state", Json::SerializeWhole(day));
    run.Restart();
    ASSERT_TRUE(run.WaitFor("home"));
    const auto minutes = [&] { return run.Get<DailyMissionsService>().Missions()[0].currentAmount; };
    const auto wait = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) run.stage.Frame(1);
    };
    wait(150);
    EXPECT_EQ(minutes(), 0);
    ASSERT_TRUE(run.PlayFromHome());
    // Each level lasts 45 seconds, less than a minute. Only a sum kept across levels, 3 * 45 = 135
    // seconds, gives 2 minutes.
    for (int level = 0; level < 3; ++level) {
        wait(45);
        run.controller->ForceNext();
    }
    EXPECT_EQ(minutes(), 2);
    run.Open("pause");
    // If these 150 seconds counted, the sum would be 285 and the mission would stand at 4.
    wait(150);
    EXPECT_EQ(minutes(), 2) << "paused";
    run.ClosePopups();
    run.controller->HandleHomeScreen();
    wait(150);
    EXPECT_EQ(minutes(), 2);
}

TEST(DailyMissions, ARowOfWinsSurvivesRestartsOfTheGameForOneDay) {
    BoardRun run;
    run.stage.Run(1);
    // Stores the mission without progress before each win, so the 2 after the second win can't
    // come from its saved amount. The row itself is kept apart from this state, outlives the
    // restart and begins again at 1 on another day.
    const auto winOnDay = [&](int day) {
        SetDate(day, 9h);
        const DailyMissionsState stored{.dateIso = DailyMissionsService::Today(),
                                        .missions = {{.id = "mission.row"}}};
        Preferences::Get().SetText("daily_missions_state", Json::SerializeWhole(stored));
        run.Restart();
        run.controller->RaiseLevelCompletedForDebug();
        return run.Get<DailyMissionsService>().Missions()[0].currentAmount;
    };
    EXPECT_EQ(winOnDay(6), 1);
    EXPECT_EQ(winOnDay(6), 2);
    EXPECT_EQ(winOnDay(7), 1);
}

// The player opens the missions while the last ball is still flying, and ends the game there.
TEST(DailyMissions, OpenListLosesNothingOfAWinBelow) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 25) run.controller->ForceNext();
    run.stage.Run(1);
    const DailyMissionsState day{.dateIso = DailyMissionsService::Today(),
                                 .missions = {{.id = "mission.earn_coins"}}};
    Preferences::Get().SetText("daily_missions_state", Json::SerializeWhole(day));
    run.Restart();
    run.stage.Run(1);
    EXPECT_TRUE(run.PlayFromHome());
    run.Load("v1;g=5,1;p=1:RE3@0,0;b=RE@4,0|RE@3,0|RE@2,0");
    run.WaitForBoard();
    const std::int64_t gems = run.Get<CurrencyService>().GetBalance(CurrencyIds::Collectible);
    run.Drag({{0, 0}, {4, 0}});
    // Opened right after the drag, so the list already lies above the board when the win arrives.
    run.Get<GameScreens>().HandleDailyMissions();
    ASSERT_TRUE(run.WaitFor("win"));
    ASSERT_TRUE(run.IsOpen("daily_missions"));
    // Ends the game with both popups open. The gems of the three balls must have been kept without
    // the player leaving the win popup.
    run.Restart();
    EXPECT_EQ(run.Get<CurrencyService>().GetBalance(CurrencyIds::Collectible), gems + 3);
}

// Shows all missions in one list, completed or not.
TEST(DailyMissions, TitlesOfAListShareOneFontSize) {
    for (const bool isDone : {true, false}) {
        BoardRun run;
        while (run.controller->DisplayLevelNumber() < 18) run.controller->ForceNext();
        DailyMissionsState day{.dateIso = DailyMissionsService::Today()};
        // Lists each mission the game defines, not just ten for a day. An open one is a single
        // step short of its target.
        for (const DailyMissionDefinition& mission : GameDailyMissions().missions)
            day.missions.push_back({.id = mission.id, .currentAmount = mission.Target() - (isDone ? 0 : 1)});
        Preferences::Get().SetText("daily_missions_state", Json::SerializeWhole(day));
        run.Restart();
        run.Open("daily_missions");
        for (const char* language : {"en", "de"}) {
            run.Get<ITexts>().ChooseLanguage(language);
            run.stage.Run(1);
            run.stage.SavePicture(fmt::format("missions/titles-{}-{}", isDone ? "done" : "open", language));
            int titles = 0;
            for (const LocalText* text : Scenes::Get().FindAll<LocalText>()) {
                if (!text->Term().starts_with("mission.")) continue;
                const UIText& title = *text->Object().Find<UIText>();
                // The titles share one size only if none of them had to shrink to fit its place.
                EXPECT_EQ(title.FittedSize(), title.Size()) << title.Text();
                ++titles;
            }
            // Without this, the loop would pass even if it found no titles at all.
            EXPECT_GE(titles, int(day.missions.size()));
        }
        EXPECT_FALSE(run.stage.HasLogged("There is no text"));
    }
}

TEST(DailyMissions, ThePlayerSeesWhatIsDoneAndClaimsIt) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 18) run.controller->ForceNext();
    SetDate(6, 16h + 17min + 42s);
    run.stage.Run(1.1);
    run.WaitForBoard();
    auto& missions = run.Get<DailyMissionsService>();
    // Finishes the first mission of the day, which brings up the first toast.
    missions.ReportProgress(missions.Config().Find(missions.Missions()[0].id)->type, 1000,
                            missions.Config().Find(missions.Missions()[0].id)->detail);
    run.stage.Run(0.6);
    run.stage.SavePicture("missions/toast");
    // The first toast has gone while the second one is still visible, so the third takes the free place.
    run.stage.Run(2);
    // Toasts at the same height count once here, so two entries mean two separate places.
    std::set<float> heights;
    // When the heights are read, the three toasts are 3.1, 1.7 and 0.3 seconds old. The oldest has
    // gone, and the other two must not overlap.
    for (const double pause : {1.4, 1.4, 0.3}) {
        missions.DebugSimulateMissionReadyToClaim();
        run.stage.Run(pause);
    }
    for (const LocalText* text : Scenes::Get().FindAll<LocalText>())
        if (text->Term() == "missions.done")
            heights.insert(text->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}).y);
    EXPECT_EQ(heights.size(), 2u);
    EXPECT_GT(*heights.rbegin() - *heights.begin(), 118) << "one would cover the other";
    run.stage.SavePicture("missions/toasts");
    run.stage.Run(3);
    run.stage.SavePicture("missions/button");
    // The toast is still up when the list opens, and the pictures follow it from there.
    missions.DebugSimulateMissionReadyToClaim();
    run.Get<GameScreens>().HandleDailyMissions();
    run.stage.Run(1);
    run.stage.SavePicture("missions/toast-runs-out");
    run.stage.Run(2);
    run.stage.SavePicture("missions/new-day");
    // The mission that counts the others is left out, because it has to move forward through them
    // and not by a report of its own.
    for (const MissionProgress& mission : missions.Missions()) {
        const DailyMissionDefinition& definition = *missions.Config().Find(mission.id);
        if (definition.type != DailyMissionType::CompleteOtherMissionsToday)
            missions.ReportProgress(definition.type, 1000, definition.detail);
    }
    run.stage.Run(1);
    // Rows move smoothly to their new places, even if a claim completes another mission.
    const auto places = [] {
        std::map<std::string, float> heights;
        for (const LocalText* text : Scenes::Get().FindAll<LocalText>())
            if (text->Term().starts_with("mission."))
                heights[text->Term()] = text->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}).y;
        return heights;
    };
    for (int i = 0; i < 7; ++i) {
        const auto before = places();
        // Copied before the claim, which may change the order of the missions.
        const std::string claimed = missions.Missions()[std::size_t(i)].id;
        missions.TryClaim(claimed);
        run.stage.Frame();
        // A single frame after the claim, the other rows may have moved by 60 at most, so none may
        // jump to its new place. The claimed row is exempt. A title that wasn't listed before
        // makes at() throw and fails the test.
        for (const auto& [mission, height] : places())
            if (mission != claimed) EXPECT_NEAR(height, before.at(mission), 60) << mission;
        run.stage.Run(0.1);
        run.stage.SavePicture("missions/gliding");
        run.stage.Run(1);
    }
    run.stage.Run(1);
    run.stage.SavePicture("missions/some-claimed");
    // Missions already claimed above are simply refused, so the loop can go over the whole list.
    for (const MissionProgress& mission : missions.Missions()) missions.TryClaim(mission.id);
    run.stage.Run(1);
    missions.TryOpenMilestone(0);
    run.stage.Run(1);
    run.stage.SavePicture("missions/all-claimed");

    run.ClosePopups();
    run.Get<Navigation>().OpenScreen(HomeViewId);
    // Opens a popup above the home screen, so the toast has to find its place over both.
    run.Open("lucky_wheel");
    missions.DebugSimulateMissionReadyToClaim();
    run.stage.Run(0.5);
    run.stage.SavePicture("missions/toast-at-home");
    for (const LocalText* text : Scenes::Get().FindAll<LocalText>())
        if (text->Term() == "missions.done")
            EXPECT_LT(text->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}).y, 140) << "titles stay free";
}
