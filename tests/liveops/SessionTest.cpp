/*
 * Follows a session between client and backend from the first start through lost connections to
 * later runs. Each test stores a configuration, builds a run and plays some seconds; what happened
 * is read from the services, from the cable's counters or from the local backend's player.
 * Progress must outlast both the end of a run and a missing network, and a failed session must
 * leave the game able to connect again.
 */
#include "engine/core/TypeName.h"
#include "framework/analytics/IConversionDataEvents.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/LiveOpsRun.h"
#include "liveops/economy/InventoryService.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/session/LiveOpsInitialize.h"
#include "liveops/session/SessionListeners.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

const CurrencyId Coins("coins");

// The magnet belongs to level 2, so completing "l1" unlocks it. Coins are the one registered
// currency, which is why "gems" is refused.
SharedGameConfig SomeConfig() {
    SharedGameConfig config;
    config.featuresConfig = Library<FeatureConfigInfo>({{FeatureIds::Magnet, 2}});
    config.currencies = Library<CurrencyConfigInfo>({{Coins}});
    return config;
}

// Both events go into one text, so their order can be compared. The space after each word matters:
// the reconnect test looks for "started " at the end. The text must outlive the run.
struct SessionLog : ISessionStartListener, ISessionStoppedListener {
    explicit SessionLog(std::string* log) : log(log) {}
    void OnSessionStarted() override { *log += "started "; }
    void OnSessionStopped() override { *log += "stopped "; }

    std::string* log;
};

struct FailingListener : ISessionStartListener {
    void OnSessionStarted() override { throw std::runtime_error("not today"); }
};

}  // namespace

TEST_F(LiveOpsTest, AFreshInstallPlaysAndKeepsItsProgress) {
    StoreGameConfig(folder, SomeConfig(), {}, {});
    {
        LiveOpsRun run(folder);
        auto& levels = run.scope->Get<ILevelProgressionService>();
        auto& inventory = run.scope->Get<IInventoryService>();
        auto& features = run.scope->Get<IFeaturesModel>();
        // Before the first frame there is no configuration, and the services answer with a failure
        // instead of a default value.
        EXPECT_FALSE(levels.GetCurrentLevelData());
        EXPECT_EQ(inventory.GetValue(Coins).ToString(), "Config is not available, Cant validate coins");
        run.Play(0.5);
        EXPECT_EQ(levels.GetCurrentLevelData().Value()->id, LevelId("l1"));
        EXPECT_EQ(levels.GetUpcomingLevels().Value().size(), 10u);
        EXPECT_NE(folder.Read("LevelProgression/cached_levels.bin"), "");

        EXPECT_FALSE(features.GetFeature(FeatureIds::Magnet).Value().isUnlocked);
        levels.SetLevelCompleted();
        EXPECT_TRUE(features.GetFeature(FeatureIds::Magnet).Value().isUnlocked);

        EXPECT_EQ(inventory.SetValue(CurrencyId("gems"), 1).ToString(), "gems is not registered");
        EXPECT_TRUE(inventory.SetValue(Coins, 50));
        // The backend has the new value at once, without another frame.
        EXPECT_EQ(run.scope->Get<LocalBackend>().GetPlayer().inventory->currencies->at(Coins), 50);
    }
    // Acts as the end of the process; the block above has already destroyed the first run. The
    // clock is held again because the reset also covers it.
    ResetProcessWide();
    Clock::Get().Hold({});

    LiveOpsRun run(folder);
    run.cable.isPlugged = false;
    run.Play(0.5);
    auto& levels = run.scope->Get<ILevelProgressionService>();
    auto& inventory = run.scope->Get<IInventoryService>();
    // Level and coins come from the folder here, as the cable is unplugged from the first frame
    // on.
    EXPECT_EQ(levels.GetCurrentLevelData().Value()->id, LevelId("l2"));
    EXPECT_EQ(inventory.GetValue(Coins).Value(), 50);
    inventory.SetValue(Coins, 70);
    EXPECT_EQ(run.cable.actions, 0);

    run.cable.isPlugged = true;
    run.Play(5);
    EXPECT_EQ(run.cable.actions, 1) << "what happened without a connection reaches the backend once";
    EXPECT_EQ(run.scope->Get<LocalBackend>().GetPlayer().inventory->currencies->at(Coins), 70);

    // The negative amount is used to check the lower bound: reading it back gives zero.
    inventory.SetValue(Coins, -70);
    EXPECT_EQ(inventory.GetValue(Coins).Value(), 0) << "one wrong bit in the file makes no debts";
}

TEST_F(LiveOpsTest, ReconnectsAfterALostSession) {
    struct Part {
        bool isPlugged;
        // Seconds played in this state of the cable, followed by what the listeners heard during
        // them.
        double seconds;
        std::string heard;
        bool isWorthAnotherTry = true;
    };
    struct Story {
        std::string name;
        bool firstTrySucceeds;
        int tries;
        std::vector<Part> parts;
    };
    // Each failed try is heard as "stopped ". Four seconds without network hold three of them, and
    // the fourth try succeeds. In "lost and back" the first "stopped " is the loss itself and the
    // second a failed try, so the four tries are the first start, that failure and two returns.
    // After a failure that isn't worth another try, plugging in again changes nothing.
    const Story stories[] = {
        {"always there", true, 1, {{true, 5, "started "}}},
        {"no network at first", false, 4, {{false, 4, "stopped stopped stopped "}, {true, 5, "started "}}},
        {"given up", false, 1, {{false, 5, "stopped ", false}, {true, 5, ""}}},
        {"lost and back",
         true,
         4,
         {{true, 1, "started "},
          {false, 2, "stopped stopped "},
          {true, 3, "started "},
          {false, 0.1, "stopped "},
          {true, 2, "started "}}},
    };
    StoreGameConfig(folder, {}, {}, {});
    for (const Story& story : stories) {
        SCOPED_TRACE(story.name);
        // Declared before the run, which keeps a pointer to it until it is destroyed.
        std::string heard;
        LiveOpsRun run(folder, [&](ContainerBuilder& builder) {
            // Throws at each session start and is registered before the log. That "started " is
            // still heard shows that one failing listener stops neither the others nor the
            // session.
            builder.Add<FailingListener>().As<ISessionStartListener>();
            builder.Add<SessionLog>(&heard).As<ISessionStartListener, ISessionStoppedListener>();
        });
        for (const Part& part : story.parts) {
            run.cable.isPlugged = part.isPlugged;
            run.cable.isWorthAnotherTry = part.isWorthAnotherTry;
            run.Play(part.seconds);
            EXPECT_EQ(std::exchange(heard, {}), part.heard);
            EXPECT_EQ(run.client.GetPlayerModel() != nullptr, part.heard.ends_with("started "));
        }
        EXPECT_EQ(run.cable.tries, story.tries);
        // Keeps the result of the first try: in "no network at first" it stays a failure although
        // a later try succeeds. It must be over before it is read, since await_resume is called
        // without waiting.
        const auto outcome = run.scope->Get<LiveOpsInitialize>().GetFirstOutcome();
        ASSERT_TRUE(outcome.IsOver());
        EXPECT_EQ(outcome.Wait().await_resume().IsSuccess(), story.firstTrySucceeds);
    }
}

TEST_F(LiveOpsTest, UnreadablePacketEndsOnlyTheSession) {
    StoreGameConfig(folder, {}, {}, {});
    LiveOpsRun run(folder);
    run.Play(0.5);
    ASSERT_TRUE(run.client.GetPlayerModel());
    run.cable.noise = "noise";
    // One frame is enough to read the noise and drop the session. The cable stays plugged, so the
    // client is back within the next 1.5 seconds.
    run.Play(0.1);
    EXPECT_FALSE(run.client.GetPlayerModel());
    run.Play(1.5);
    EXPECT_TRUE(run.client.GetPlayerModel());
}

TEST_F(LiveOpsTest, NotifiesSessionListenersInOrder) {
    StoreGameConfig(folder, {}, {}, {});
    LiveOpsRun run(folder);
    std::vector<std::string> names;
    for (const ISessionStartListener* listener : run.scope->All<ISessionStartListener>())
        names.push_back(ClassName(*listener));
    // Compares the exact list, so an added, missing or moved listener fails here. The
    // configuration comes first, and level progression hears of the session after the inventory.
    EXPECT_THAT(
        names, ElementsAre("SharedGameConfigProvider", "LiveOpsTimeProvider", "ExperimentAnalyticsController",
                           "SyncedValue<UaInfo>", "SyncedValue<InventoryData>", "LevelProgressionService"));
}

TEST_F(LiveOpsTest, UsesTheTimeOfTheBackend) {
    StoreGameConfig(folder, {}, {}, {});
    Clock::Get().Advance(3);  // a slow start of the game
    LiveOpsRun run(folder);
    run.Play(1);
    const auto& time = run.scope->Get<ITimeProvider>();
    EXPECT_EQ(time.Now().GetKind(), DateTime::Kind::Local);
    EXPECT_LT(std::chrono::abs(time.Now() - DateTime::Now()), 2ms);

    const DateTime before = time.Now();
    Clock::Get().Hold(Clock::Get().Now() + 24h, 9h);  // the player changes the device's clock and time zone
    run.Play(60);
    // Following the device would put the result off by the 24 hours of the jump, and by another
    // seven for the change from offset two to nine. The 2 ms leave room for rounding.
    EXPECT_LT(std::chrono::abs(time.Now() - before - 1min), 2ms);
}

TEST_F(LiveOpsTest, SendsTheAttributionToTheBackend) {
    StoreGameConfig(folder, {}, {}, {});
    LiveOpsRun run(folder);
    auto& attribution = run.scope->Get<IConversionDataEvents>();
    // Arrives before the session exists and has to be kept until the backend can take it. The
    // second call changes nothing, as the first attribution stays.
    attribution.OnConversionDataSuccess({{"campaign", "spring"}, {"af_status", "Organic"}});
    attribution.OnConversionDataSuccess({{"campaign", "told twice"}});
    run.Play(0.5);
    const auto& info = run.scope->Get<LocalBackend>().GetPlayer().uaInfo;
    ASSERT_TRUE(info);
    EXPECT_EQ(*info, (UaInfo{.campaign = "spring", .isOrganic = true}));

    // A cleared record stays deleted, in this run and in later ones.
    auto& stored = run.scope->Get<IStorage<std::shared_ptr<const UaInfo>>>();
    stored.Clear();
    EXPECT_EQ(stored.Load(), nullptr);
    // The one action is the attribution itself; clearing the record sends nothing.
    EXPECT_EQ(run.cable.actions, 1);
}
