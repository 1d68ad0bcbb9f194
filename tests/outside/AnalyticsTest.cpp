/*
 * Runs the game's container on a temporary folder and checks which events reach each of three
 * analytics services, and in which format, by reading the files that stand in for the services.
 * Start builds a container from a settings text, and NewEvents returns what one service's file has
 * gained since the last look, so the tests alternate between logging and looking. The folder
 * outlives the containers, so a second Start within a test acts as the next run of the game and
 * finds what the first one stored.
 */
#include "engine/container/Container.h"
#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "framework/FrameworkInstaller.h"
#include "framework/TemporaryFolder.h"
#include "framework/analytics/IAnalytics.h"
#include "outside/OutsideInstaller.h"
#include "outside/SentEvents.h"
#include "outside/attribution/AttributionService.h"
#include "outside/notifications/PushMessages.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class AnalyticsTest : public testing::Test {
protected:
    AnalyticsTest() { Clock::Get().Hold({}); }
    ~AnalyticsTest() override { ResetProcessWide(); }

    Scope::Owner Start(std::string settings) {
        return Scope::Build("game", nullptr, [&](ContainerBuilder& builder) {
            RegisterOutside(builder, folder.Path(), folder.Path() / "values.json",
                            folder.Path() / "GameConfig.bin");
            RegisterFramework(builder, folder.Path(),
                              [settings](std::string_view name) -> std::optional<std::string> {
                                  // Only this one name has settings, and any other lookup finds
                                  // none. The text is captured by value, so the function stays
                                  // valid after Start has returned.
                                  if (name != "Tarrowick/DtdAnalytics") return std::nullopt;
                                  return settings;
                              });
        });
    }
    std::vector<std::string> NewEvents(const char* file = "events") {
        // The reader is created at the first call for a file and reused later, because it
        // remembers how many events were taken already.
        return _events.try_emplace(file, folder.Path(), file).first->second.Take();
    }

    TemporaryFolder folder;

private:
    std::map<std::string, NewlySentEvents> _events;  // by file
};

TEST_F(AnalyticsTest, EachServiceGetsItsFormatEvenIfAnotherFailsToStart) {
    const auto report = [this](const char* settings) {
        const auto game = Start(settings);
        game->Get<IAnalytics>().LogEvent("settings_change", {{"on", true}, {"volume", 0.5}});
        game->Get<IAnalytics>().LogEvent("visual_theme");
    };
    report(R"({"appsflyerDevKey": "key", "appsflyerAppID": "id", "androidAppID": "id"})");
    EXPECT_THAT(NewEvents(), ElementsAre(R"(settings_change {"on":"True","volume":0.5})", "visual_theme"));
    EXPECT_THAT(NewEvents("attribution"),
                ElementsAre(R"(settings_change {"on":"True","volume":"0.5"})", "visual_theme"));
    EXPECT_THAT(NewEvents("players"), ElementsAre(R"(settings_change {"on":true,"volume":0.5})"));

    // The third service identifies players with the help of the second one, which lacks its key here.
    report(R"({"appsflyerAppID": "id", "androidAppID": "id"})");
    // Two, not four: the events of the first report were taken above.
    EXPECT_EQ(NewEvents().size(), 2u);
    EXPECT_THAT(NewEvents("attribution"), IsEmpty());
    EXPECT_THAT(NewEvents("players"), IsEmpty());
}

TEST_F(AnalyticsTest, AttributionGetsTheLatestPushToken) {
    const auto game = Start(R"({"appsflyerDevKey": "key", "appsflyerAppID": "id"})");
    auto& messages = game->Get<PushMessages>();
    // This token arrives before analytics exist and must still be passed on once they start.
    messages.Receive("first");
    game->Get<IAnalytics>();
    const std::string& known = game->Get<AttributionService>().UninstallToken();
    EXPECT_EQ(known, "first");
    messages.Receive("second");
    // An empty token doesn't replace a known one. The reference taken above shows each change
    // without another lookup.
    messages.Receive("");
    EXPECT_EQ(known, "second");
}

// The number encodes the state: positive is a step, 0 is skipped and -5 is finished. A step 0
// would read as skipped, so the factory method refuses it.
TEST(Analytics, TutorialStepsCountFromOne) {
    EXPECT_EQ(TutorialProgress::TutorialStepProgress(3).State(), TutorialState::Progressing);
    EXPECT_EQ(TutorialProgress(0).State(), TutorialState::Skipped);
    EXPECT_EQ(TutorialProgress(-5).State(), TutorialState::Finished);
    EXPECT_THROW(TutorialProgress::TutorialStepProgress(0), std::invalid_argument);
}

TEST_F(AnalyticsTest, EventsIncludeExperimentsAndTheirChanges) {
    for (const bool isFirstRun : {true, false}) {
        const auto game = Start(R"({"enabledServices": 1})");
        auto& analytics = game->Get<IAnalytics>();
        // The event brings its own value for a running experiment. The second run expects "fast"
        // instead of "mine", so the assigned variant wins.
        analytics.LogEvent("app_start", {{"exp_pace", "mine"}});
        if (!isFirstRun) {
            EXPECT_THAT(NewEvents(), ElementsAre(R"(app_start {"exp_pace":"fast","exp_sky":"red"})"))
                << "until there is a session, those of the last one count";
            // The last run stored pace as fast and sky as red. Pace gets a new variant and sky is
            // left out, which makes one "changed" and one "unassigned" event. Both already carry
            // the new set, so exp_sky is gone from them.
            analytics.SetActiveExperiments({{"pace", "slow"}});
            EXPECT_THAT(
                NewEvents(),
                ElementsAre(
                    R"(experiment_assignment {"experiment":"pace","variant":"slow","status":"changed","exp_pace":"slow"})",
                    R"(experiment_assignment {"experiment":"sky","variant":"red","status":"unassigned","exp_pace":"slow"})"));
            continue;
        }
        // Drops app_start, so that the count below covers the two assignments alone.
        NewEvents();
        analytics.SetActiveExperiments({{"pace", "fast"}, {"sky", "red"}});
        EXPECT_EQ(NewEvents().size(), 2u);
        analytics.SetActiveExperiments({{"pace", "fast"}, {"sky", "red"}});
        EXPECT_THAT(NewEvents(), IsEmpty());
    }
}

}  // namespace
