/*
 * Tests events in which gems fill tiers of rewards, first on the model alone and then in a whole
 * game with board, popups and home screen. The model tests write a configuration into a temporary
 * folder, start a Run on it and move the global clock by hand. State passes from one Run to the
 * next through that folder, so a Run has to end, by its block or loop pass, before the next one
 * loads. Asking for the current event after a jump in time shows whether the model caught up. The
 * tests with BoardRun win small levels and compare balances.
 */
#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Library.h"
#include "core-play/BoardRun.h"
#include "core-play/model/LevelCodec.h"
#include "events/collect/CollectEventLevelSession.h"
#include "events/collect/CollectEventModel.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/LiveOpsRun.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "outside/SentEvents.h"
#include "retention/bonus/BeginnerBonusService.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "retention/rating/RateUsModel.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardsInstaller.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Each pair holds the gems for one tier and its reward. Counting starts again after each tier:
// with three tiers of 10, 25 gems reach tier 2 and leave 5. The pause after the event is 24 hours;
// the event's length stays at its default, which the tests expect to be about five days.
CollectEventConfigInfo EventOf(const char* id, int order, const char* color,
                               std::vector<std::pair<int, const char*>> tiers) {
    CollectEventConfigInfo event{
        .id = CollectEventId(id), .order = order, .collectibleId = color, .cooldown = 24h};
    for (const auto& [required, reward] : tiers)
        event.tiers->push_back(std::make_shared<const CollectEventTierInfo>(
            CollectEventTierInfo{.required = required, .rewardId = RewardId(reward)}));
    return event;
}

class CollectEventTest : public LiveOpsTest {
protected:
    CollectEventTest() {
        // Stored before a test can start its first Run. The second reward of spring is an id that
        // StoreEvents doesn't define.
        StoreEvents({EventOf("spring", 1, "blue", {{10, "coins"}, {10, "unheard of"}, {10, "coins"}}),
                     EventOf("autumn", 2, "royalblue", {{10, "coins"}, {10, "coins"}})});
    }

    // Replaces the whole configuration, not the events alone. A later call changes what the next
    // Run loads, as an update of the game would.
    void StoreEvents(std::vector<CollectEventConfigInfo> events) {
        SharedGameConfig config;
        config.currencies =
            Library<CurrencyConfigInfo>({{.id = CurrencyIds::Coins}, {.id = CurrencyIds::Collectible}});
        config.rewardsConfig = Library<RewardsConfigInfo>(
            {{RewardId("coins"),
              PlayerRewards{std::make_shared<const RewardCurrency>(CurrencyIds::Coins, 50)}}});
        // A new player has no event until the first level is completed and level 2 is reached.
        config.featuresConfig =
            Library<FeatureConfigInfo>({{.id = FeatureId("CollectEvent"), .unlockLevel = 2}});
        config.collectEvents = Library<CollectEventConfigInfo>(std::move(events));
        StoreGameConfig(folder, std::move(config), {}, {});
    }

    // One run of the game.
    struct Run : LiveOpsRun {
        // The base is built first, so scope exists when the two references are taken from it. They
        // must not be used after the Run has ended.
        explicit Run(const TemporaryFolder& folder)
            : LiveOpsRun(folder,
                         [](ContainerBuilder& builder) {
                             RegisterEconomy(builder);
                             builder.Add<CollectEventModel>();
                         }),
              events(scope->Get<CollectEventModel>()),
              currencies(scope->Get<CurrencyService>()) {
            Play(1);
        }

        // Nothing here tells the model about the gems; it has to notice them itself.
        void BringGems(int count) { EXPECT_TRUE(currencies.Add(CurrencyIds::Collectible, count)); }
        std::int64_t Gems() { return currencies.GetBalance(CurrencyIds::Collectible); }
        std::int64_t Coins() { return currencies.GetBalance(CurrencyIds::Coins); }
        // The current event with the number of its run: "spring 1", or "spring 1 over".
        std::string Event() {
            // During the pause the past event is still returned, with isActive false. Null means
            // that none has begun yet.
            const auto event = events.GetCurrentEvent();
            if (!event) return "none";
            return fmt::format("{} {}{}", event->id.ToString(), event->run, event->isActive ? "" : " over");
        }

        CollectEventModel& events;
        CurrencyService& currencies;
    };

    // Jumps without running the game in between, so whole events can pass unseen. 0.2 days are
    // 17280 seconds.
    static void PassDays(double days) { Clock::Get().Advance(days * 86400); }
    std::vector<std::string> Told() const {
        std::vector<std::string> told;
        for (const std::string& event : SentEvents(folder.Path()))
            if (event.starts_with("lo_collect_event")) told.push_back(event);
        return told;
    }
};

}  // namespace

TEST_F(CollectEventTest, EventsFollowEachOtherHoweverLongThePlayerIsAway) {
    {
        Run run(folder);
        EXPECT_EQ(run.Event(), "none") << "not yet reached";
        run.scope->Get<ILevelProgressionService>().SetLevelCompleted();
        int changes = 0;
        // Subscribed before the event is first asked for, so the start of spring counts too:
        // start, end and autumn make 3.
        const auto listening = run.events.OnRunChanged.Subscribe([&] { ++changes; });
        EXPECT_EQ(run.Event(), "spring 1");
        // The checks are at 4.9, 5.1 and 6.1 days after the start, on either side of the end and
        // beyond the pause of one day.
        PassDays(4.9);
        EXPECT_EQ(run.Event(), "spring 1");
        PassDays(0.2);
        EXPECT_EQ(run.Event(), "spring 1 over");
        run.BringGems(7);
        EXPECT_FALSE(run.events.TryTakeLevelResult()) << "there is nothing to fill";
        PassDays(1);
        EXPECT_EQ(run.Event(), "autumn 2");
        // The 7 gems brought during the pause are gone once the next event starts.
        EXPECT_EQ(run.Gems(), 0);
        EXPECT_EQ(changes, 3);
        PassDays(40);
        // The run is 3 and not a much higher number, because events that nobody saw aren't
        // counted. Spring also starts with its full time, of which more than 4 days must be left.
        EXPECT_EQ(run.Event(), "spring 3");
        EXPECT_EQ(changes, 4) << "reported once, however much time has passed";
        EXPECT_GT(run.events.GetCurrentEvent()->endTime - run.scope->Get<ITimeProvider>().Now(), 4 * 24h);

        EXPECT_TRUE(run.events.IsIntroPending());
        run.events.MarkIntroShown();
        EXPECT_FALSE(run.events.IsIntroPending());
        PassDays(3);
    }
    // The run number and the shown intro come from the folder. Starting another event makes the
    // intro pending again.
    Run run(folder);
    EXPECT_EQ(run.Event(), "spring 3");
    EXPECT_FALSE(run.events.IsIntroPending());
    EXPECT_EQ(run.events.StartNextEvent()->run, 4);
    EXPECT_TRUE(run.events.IsIntroPending());
}

// The game was once played with next year's date.
TEST_F(CollectEventTest, EndsThatAreTooFarAheadAreClamped) {
    const Clock::Moment today = Clock::Get().Now();
    { Run installed(folder); }
    // With 0.0 the event still runs when the clock is set back, with 5.5 it is in its pause. Both
    // passes use the same folder, so the second continues from the first.
    for (const double daysIntoEvent : {0.0, 5.5}) {
        SCOPED_TRACE(daysIntoEvent);
        Clock::Get().SetNow(today + std::chrono::hours(365 * 24));
        std::string ahead;
        {
            Run run(folder);
            run.scope->Get<ILevelProgressionService>().SetLevelCompleted();
            // Started under the future date, so its end lies about a year after today.
            run.events.StartNextEvent();
            PassDays(daysIntoEvent);
            ahead = run.Event();
        }
        Clock::Get().SetNow(today);
        Run run(folder);
        EXPECT_EQ(run.Event(), ahead);
        const TimeSpan left = run.events.GetCurrentEvent()->endTime - run.scope->Get<ITimeProvider>().Now();
        // Unclamped, about 365 days would be left. A running event may keep up to 6 days, a pause
        // up to 2, so the 6.1 days below outlast both.
        EXPECT_LE(left, daysIntoEvent > 0 ? 2 * 24h : 6 * 24h);
        PassDays(6.1);
        EXPECT_NE(run.Event(), ahead);
    }
}

// The device may have lost its date with an empty battery.
TEST_F(CollectEventTest, SettingTheClockBackLosesNothing) {
    const Clock::Moment today = Clock::Get().Now();
    for (const int yearsAgo : {0, 20, 0}) {
        SCOPED_TRACE(yearsAgo);
        Clock::Get().SetNow(today - std::chrono::years(yearsAgo));
        Run run(folder);
        // Later passes skip this, as they find level 2 in the folder and must find the gems there
        // as well.
        if (run.scope->Get<ILevelProgressionService>().GetCurrentLevelNumber() == 1) {
            run.scope->Get<ILevelProgressionService>().SetLevelCompleted();
            run.events.GetCurrentEvent();
            // 14 gems fill one tier of 10 and leave 4.
            run.BringGems(14);
        }
        EXPECT_EQ(run.Event(), "spring 1");
        EXPECT_EQ(run.events.GetCurrentEvent()->tier, 1);
        EXPECT_EQ(run.Gems(), 4);
    }
}

TEST_F(CollectEventTest, GemsFillTiersAndEachIsPaidOnce) {
    {
        Run run(folder);
        run.scope->Get<ILevelProgressionService>().SetLevelCompleted();
        run.events.GetCurrentEvent();
        std::vector<int> reached;
        const auto listening =
            run.events.OnTiersReached.Subscribe([&](int tiers) { reached.push_back(tiers); });
        run.BringGems(4);
        EXPECT_EQ(run.events.TryTakeLevelResult()->gemsAfter, 4);
        run.BringGems(21);
        // A result covers what came since the last one was taken. 4 gems and 21 more are 25: two
        // tiers and a rest of 5. Taking it uses it up, so the next call returns nothing.
        const auto gain = run.events.TryTakeLevelResult();
        EXPECT_EQ(gain->tierBefore, 0);
        EXPECT_EQ(gain->gemsBefore, 4);
        EXPECT_EQ(gain->tierAfter, 2);
        EXPECT_EQ(gain->gemsAfter, 5);
        EXPECT_FALSE(run.events.TryTakeLevelResult());
        // Two tiers reached at once are reported in one call with their count.
        EXPECT_THAT(reached, ElementsAre(2));
        EXPECT_EQ(run.Coins(), 0) << "paid when they are shown";
        EXPECT_FALSE(run.events.TakePendingReward(RewardId("gems")));
    }
    // Rewards that the last run didn't show are paid now. An unknown one must not cost the player the others.
    Run run(folder);
    run.events.GetCurrentEvent();
    // Tier 1 pays 50, while the undefined reward of tier 2 adds nothing.
    EXPECT_EQ(run.Coins(), 50);
    // The 5 stored gems and these 9 make 14. Ten fill the third tier; the other 4 appear as
    // collected in the analytics below, but the balance drops to 0.
    run.BringGems(9);
    EXPECT_EQ(run.Event(), "spring 1 over") << "the last tier";
    EXPECT_EQ(run.events.TryTakeLevelResult()->tierAfter, 3);
    EXPECT_EQ(run.Gems(), 0);
    // Taking removes the reward from the pending ones without adding its coins here, so
    // GrantPendingRewards finds nothing and the balance stays at 50 instead of 100.
    EXPECT_TRUE(run.events.TakePendingReward(RewardId("coins")));
    run.events.GrantPendingRewards();
    EXPECT_EQ(run.Coins(), 50) << "paid when it is taken";

    PassDays(1.1);
    run.events.GetCurrentEvent();
    run.BringGems(3);
    // The event ends while a win is paid, so its gems count for the next event.
    PassDays(6.1);
    run.BringGems(6);
    EXPECT_EQ(run.Event(), "spring 3");
    // Autumn's 3 gems are dropped and the 6 new ones kept, although autumn's analytics count all
    // 9.
    EXPECT_EQ(run.Gems(), 6);
    run.Play(1);
    EXPECT_THAT(
        Told(),
        ElementsAre(
            R"(lo_collect_event {"event_id":"spring","action":"started","tier":0,"collected":0})",
            R"(lo_collect_event {"event_id":"spring","action":"finished","tier":3,"collected":4,"reason":"completed"})",
            R"(lo_collect_event {"event_id":"autumn","action":"started","tier":0,"collected":0})",
            R"(lo_collect_event {"event_id":"autumn","action":"finished","tier":0,"collected":9,"reason":"expired"})",
            R"(lo_collect_event {"event_id":"spring","action":"started","tier":0,"collected":0})"));
}

TEST_F(CollectEventTest, DamagedPositionsBecomeValid) {
    {
        Run run(folder);
        run.scope->Get<ILevelProgressionService>().SetLevelCompleted();
        run.events.GetCurrentEvent();
    }
    const std::string state = folder.Read("lo/collect_event.json");
    // The opening brace is cut off and written anew, so the two damaged values stand in front of
    // the stored fields.
    folder.Write("lo/collect_event.json", R"({"TierIndex":-1,"EventIndex":2147483647,)" + state.substr(1));
    Run run(folder);
    run.BringGems(10);
    // Tier -1 has to count as 0, from which ten gems lead to tier 1.
    EXPECT_EQ(run.events.GetCurrentEvent()->tier, 1);
    // The position is the largest 32-bit int, so simply adding one would overflow. The run number
    // is unaffected and goes from 1 to 2.
    run.events.StartNextEvent();
    EXPECT_EQ(run.Event(), "spring 2");
}

TEST_F(CollectEventTest, AnEventThatIsNoLongerConfiguredEnds) {
    {
        Run run(folder);
        run.scope->Get<ILevelProgressionService>().SetLevelCompleted();
        EXPECT_EQ(run.Event(), "spring 1");
    }
    StoreEvents({EventOf("winter", 1, "red", {{10, "coins"}})});
    Run run(folder);
    // The run keeps its number but goes straight into the pause. Winter is the only event left, so
    // it follows itself as run 2.
    EXPECT_EQ(run.Event(), "winter 1 over");
    PassDays(1.1);
    EXPECT_EQ(run.Event(), "winter 2");
}

TEST(CollectEventLevelSession, TheEventsColourGetsTheMostBalls) {
    struct Case {
        const char *level, *painted;
        const char* what;
    };
    // The colour with the most balls changes places with red. In the first case PI has two balls
    // and RE one. In the second BL and PI have one each and BL becomes RE. In the third RE already
    // ties with PI, so nothing changes.
    const Case cases[] = {
        {"v1;g=5,3;p=1:PI2@0,0#RE1$PI2|2:RE1@0,1;b=PI@3,0|PI@2,0?RE|RE@3,1?PI;d=TL@4,1(PI+BL?PI);x=PI@2,2|RE@"
         "3,2",
         "v1;g=5,3;p=1:RE2@0,0#PI1$RE2|2:PI1@0,1;b=RE@3,0|RE@2,0?PI|PI@3,1?RE;d=TL@4,1(RE+BL?RE);x=RE@2,2|PI@"
         "3,2",
         "two colours change places everywhere"},
        {"v1;g=4,1;p=1:BL1@0,0|2:PI1@1,0;b=PI@2,0|BL@3,0", "v1;g=4,1;p=1:RE1@0,0|2:PI1@1,0;b=PI@2,0|RE@3,0",
         "without a ball of its own"},
        {"v1;g=4,1;p=1:RE1@0,0|2:PI1@1,0;b=PI@2,0|RE@3,0", "v1;g=4,1;p=1:RE1@0,0|2:PI1@1,0;b=PI@2,0|RE@3,0",
         "as many as another are enough"},
        {"v1;g=1,1", "v1;g=1,1", "no balls at all"},
    };
    for (const auto& [level, painted, what] : cases) {
        LevelData data = LevelCodec::Decode(level);
        GiveMostBalls(data, ElementColor::Red);
        // Both sides pass through the codec, so the way a level was written down makes no
        // difference.
        EXPECT_EQ(LevelCodec::Encode(data), LevelCodec::Encode(LevelCodec::Decode(painted))) << what;
    }
}

// Keeps other offers from opening on the home screen.
static void SettleOtherOffers(BoardRun& run) {
    run.Get<RateUsModel>().MarkSeen();
    run.Get<BeginnerBonusService>().StartIfUnlocked();
    run.Get<BeginnerBonusService>().Collect();
}

// Saves its pictures in build/pictures/gems, to be checked by eye.
TEST(CollectEvent, AWinBringsGemsThatFillTheBarAtHome) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 22) run.controller->ForceNext();
    SettleOtherOffers(run);
    auto& events = run.Get<CollectEventModel>();
    // There is no event at displayed level 22; the next level starts it.
    EXPECT_FALSE(events.GetCurrentEvent());
    run.controller->ForceNext();
    ASSERT_EQ(events.GetCurrentEvent()->color, ElementColor::Blue);
    run.stage.Run(2);
    run.stage.SavePicture("gems/level");
    // The result of these 8 gems is taken at once, so it isn't part of the win's. With the three
    // balls below they make 11: one tier of 10 and 1 gem left.
    run.Get<CurrencyService>().Add(CurrencyIds::Collectible, 8);
    events.TryTakeLevelResult();

    run.Load("v1;g=5,1;p=1:RE3@0,0;b=RE@4,0|RE@3,0|RE@2,0");
    run.WaitForBoard();
    // Kept outside film, so picture numbers go on from one call to the next.
    int picture = 0;
    const auto film = [&](double seconds, double step) {
        for (double at = 0; at < seconds; at += step) {
            run.stage.Run(step);
            run.stage.SavePicture(fmt::format("gems/{:02}", picture++));
        }
    };
    run.Press({0, 0});
    run.MoveTo({4, 0}, 21);
    film(0.8, 0.2);
    run.stage.Release();
    ASSERT_TRUE(run.WaitFor("win"));
    film(3, 1);
    // Read before home pays the tier. At least 40 more are expected, as leaving the win popup may
    // add coins too.
    const std::int64_t coins = run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins);
    EXPECT_TRUE(run.TapText("win.next"));
    ASSERT_TRUE(run.WaitFor("home"));
    film(8, 0.4);
    const auto event = events.GetCurrentEvent();
    EXPECT_EQ(event->tier, 1);
    EXPECT_EQ(event->gems, 1);
    EXPECT_GE(run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), coins + 40);

    // The event introduces itself once.
    ASSERT_TRUE(run.WaitFor("collect_event_start", 20));
    run.stage.Run(1);
    run.stage.SavePicture("gems/start");
    EXPECT_TRUE(run.TapText("gems.go"));
    run.stage.Run(1);
    run.stage.SavePicture("gems/home");
    EXPECT_FALSE(run.IsOpen("collect_event_start"));
    run.stage.Tap({540, 2340 - 300});
    ASSERT_TRUE(run.WaitFor("collect_event", 1));
    run.stage.Run(1);
    run.stage.SavePicture("gems/tiers");
    events.StartNextEvent();
    run.stage.Run(1);
    EXPECT_FALSE(run.IsOpen("collect_event")) << "its event is over";
    run.stage.SavePicture("gems/next");

    // The home screen stays open while the event ends and the pause after it passes.
    run.stage.Frame(5.1 * 86400);
    run.stage.Run(2);
    run.stage.SavePicture("gems/pause");
    run.Get<ITexts>().ChooseLanguage("de");
    run.stage.Frame(86400);
    EXPECT_TRUE(run.WaitFor("collect_event_start", 3));
    run.stage.Run(1);
    run.stage.SavePicture("gems/start-de");
    run.Open("collect_event_info");
    run.stage.Run(1);
    run.stage.SavePicture("gems/info-de");

    // The next event doesn't open behind the calendar.
    run.ClosePopups();
    // The calendar stays open while one event ends and the next begins. The intro must remain
    // pending, so that it isn't lost.
    run.Get<WeeklyLoginModule>().Open();
    run.stage.Frame(5.1 * 86400);
    run.stage.Run(2);
    run.stage.Frame(86400);
    run.stage.Run(2);
    EXPECT_TRUE(run.Get<WeeklyLoginModule>().IsOpen());
    EXPECT_FALSE(run.IsOpen("collect_event_start"));
    EXPECT_TRUE(events.IsIntroPending());
}

TEST(CollectEvent, TheLastTierOpensABoxAndEndsTheEvent) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 23) run.controller->ForceNext();
    auto& events = run.Get<CollectEventModel>();
    auto& currencies = run.Get<CurrencyService>();
    // 98 gems fill four tiers and leave the last one at most three short, which is what the level
    // below brings.
    currencies.Add(CurrencyIds::Collectible, 98);
    // Pays the first four tiers before the magnets are counted, so the one added later comes from
    // the box.
    events.GrantPendingRewards();
    events.MarkIntroShown();
    ASSERT_EQ(events.GetCurrentEvent()->tier, 4);
    const std::int64_t magnets = currencies.GetBalance(CurrencyIds::Magnet);
    run.Load("v1;g=5,1;p=1:RE3@0,0;b=RE@4,0|RE@3,0|RE@2,0");
    run.WaitForBoard();
    run.Drag({{0, 0}, {4, 0}});
    ASSERT_TRUE(run.WaitFor("win"));
    run.stage.Run(1);
    EXPECT_TRUE(run.TapText("win.next"));
    run.Open("collect_event_info");
    ASSERT_TRUE(run.WaitFor("claim_chest", 20));
    EXPECT_FALSE(run.IsOpen("collect_event_info")) << "its event is over";
    for (int i = 0; i < 5; ++i) {
        run.stage.Run(1);
        run.stage.SavePicture(fmt::format("gems/box-{}", i));
    }
    EXPECT_EQ(currencies.GetBalance(CurrencyIds::Magnet), magnets + 1);
    EXPECT_FALSE(events.GetCurrentEvent()->isActive);
    // A reward still pending would be paid at the next start, so the magnets are counted once
    // more.
    run.Restart();
    EXPECT_EQ(run.Get<CurrencyService>().GetBalance(CurrencyIds::Magnet), magnets + 1);
}

TEST(CollectEvent, PaysATierOnceWheneverHomeIsLeft) {
    // Seconds spent at home before the game ends, to interrupt the payment at different moments.
    for (const double after : {0.5, 3.8, 4.2, 5.0}) {
        BoardRun run;
        while (run.controller->DisplayLevelNumber() < 23) run.controller->ForceNext();
        run.Get<CurrencyService>().Add(CurrencyIds::Collectible, 8);
        run.Load("v1;g=5,1;p=1:RE3@0,0;b=RE@4,0|RE@3,0|RE@2,0");
        run.WaitForBoard();
        run.Drag({{0, 0}, {4, 0}});
        ASSERT_TRUE(run.WaitFor("win"));
        run.stage.Run(1);
        const std::int64_t coins = run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins);
        EXPECT_TRUE(run.TapText("win.next"));
        ASSERT_TRUE(run.WaitFor("home"));
        run.stage.Run(after);
        run.Restart();
        // 8 + 3 gems fill one tier, worth 40 coins; the other 10 also come after the win popup. A
        // smaller sum would mean a lost reward, 40 more a double one.
        EXPECT_EQ(run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), coins + 10 + 40) << after;
    }
}
