/*
 * Checks two small services: the timer that calls its listeners each second, and the table of
 * wisdom per level. For the timer, the test advances time in chosen frames and counts the beats of
 * a listener that also throws once.
 */
#include "app/ticks/TimerDispatcher.h"
#include "engine/container/Container.h"
#include "framework/time/EverySecondTick.h"
#include "screens/home/WisdomService.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

struct Beats : IEverySecondTickable {
    void EverySecondTick() override {
        ++count;
        if (count == 2) throw std::runtime_error("a beat missed");
    }
    int count = 0;
};

}  // namespace

TEST(TimerDispatcher, TicksOncePerSecondAndOnceAfterAStall) {
    Stage stage;
    auto scope = Scope::Build("beats", nullptr, [](ContainerBuilder& builder) {
        builder.Add<TimerDispatcher>();
        builder.Add<Beats>().As<IEverySecondTickable>();
        // Both listeners throw at their second beat, hence two errors: the first exception must
        // not keep the other from its beat.
        builder.Add<Beats>().As<IEverySecondTickable>();
    });
    const auto& beats = scope->Get<Beats>();
    stage.ExpectError("a beat missed");
    stage.ExpectError("a beat missed");
    ASSERT_TRUE(stage.RunUntil([&] { return beats.count == 2; }, 2.1));
    struct Step {
        double seconds;
        int beats;
    };
    // The frame of 5 seconds brings a single beat, not five.
    for (const Step step : {Step{0.9, 2}, {0.2, 3}, {0.8, 3}, {0.2, 4}, {5, 5}, {0.5, 5}, {0.5, 6}}) {
        stage.Frame(step.seconds);
        EXPECT_EQ(beats.count, step.beats) << "after " << Clock::Get().RealTime() << " s";
    }
}

TEST(WisdomService, LevelsAreWorthMoreAndMore) {
    // The values rise only on the whole: level 5 gives 8, but level 7 only 3.
    const int expected[] = {2, 3, 4, 4, 8, 6, 3, 6, 8, 12, 8, 10, 9, 7, 15, 11, 12, 13, 13, 18};
    for (int level = 1; level <= 20; ++level)
        EXPECT_EQ(WisdomService::GetWisdomIncrease(level), expected[level - 1]) << "level " << level;
    EXPECT_EQ(WisdomService::GetWisdomIncrease(35), 23);
    EXPECT_EQ(WisdomService::GetWisdomIncrease(0), 2);
}
