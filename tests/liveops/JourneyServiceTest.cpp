/*
 * Sends journey requests in a run of the game whose time moves only with Play. A request is a task
 * that waits for its answer and is cancelled when a newer request replaces it or the cable is
 * unplugged. A second run on the same folder then shows that the started journey was stored.
 */
#include "liveops/journeys/JourneyService.h"

#include "liveops/LiveOpsRun.h"

namespace {

ServerGameConfig TwoJourneys() {
    const auto journey = [](std::string id, int order) {
        return JourneyConfigInfo{.id = JourneyConfigId(std::move(id)),
                                 .levelsBank = LevelsBankId("main"),
                                 .duration = 24h,
                                 .order = order};
    };
    ServerGameConfig server;
    // Listed in reverse, so that the start of "first" shows that order decides and not the place
    // in the list.
    server.journeyConfigs = Library<JourneyConfigInfo>({journey("second", 2), journey("first", 1)});
    return server;
}

template <class T>
std::string TextOfEnd(const Task<T>& task) {
    if (!task.IsOver()) return "waiting";
    // The task is over here, so its result can be taken directly, without a coroutine to await it.
    const T result = task.Wait().await_resume();
    return result ? "started" : result.Error().ToString();
}

}  // namespace

TEST_F(LiveOpsTest, AJourneyStartsWhenTheBackendAllowsIt) {
    StoreGameConfig(folder, {}, TwoJourneys(), {});
    const JourneyConfigId none, first("first");
    {
        LiveOpsRun run(folder);
        auto& journeys = run.scope->Get<JourneyService>();
        // No time has passed in this run yet, so the request fails at once instead of waiting.
        EXPECT_EQ(TextOfEnd(journeys.TryActivateJourney(none)), "No connection established");
        run.Play(0.5);

        const auto replaced = journeys.TryActivateJourney(none);
        const auto activation = journeys.TryActivateJourney(none);
        EXPECT_EQ(TextOfEnd(activation), "waiting");
        run.Play(0.1);
        EXPECT_EQ(TextOfEnd(replaced), "Request cancelled");
        EXPECT_EQ(TextOfEnd(activation), "started");

        const auto tooSoon = journeys.CanActivateJourney(first);
        run.Play(0.1);
        EXPECT_EQ(TextOfEnd(tooSoon), "CoolOff period not elapsed");

        const auto lost = journeys.CanActivateJourney(first);
        run.cable.isPlugged = false;
        run.Play(0.1);
        EXPECT_EQ(TextOfEnd(lost), "Request cancelled");
    }
    const LiveOpsRun run(folder);
    const auto active = run.scope->Get<JourneyService>().GetActiveJourneyData();
    ASSERT_TRUE(active);
    EXPECT_EQ(active->id, "first");
    EXPECT_EQ(active->levels->size(), 60u);
}
