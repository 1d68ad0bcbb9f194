/*
 * Runs the points label and the countdown of the daily missions on a real board and moves the
 * clock over midnight. Both have to follow the service and the clock without being rebuilt.
 */
#include "core-play/BoardRun.h"
#include "shelf/missions/DailyMissionsLabels.h"
#include "ui-framework/kit/Kit.h"

#include <gtest/gtest.h>

TEST(DailyMissionsLabels, FollowTheDay) {
    using namespace std::chrono;
    BoardRun run;
    // Three hours before midnight. The stage then runs for 1.1 and 0.1 seconds, which leaves
    // 02:59:58.8, shown as 02:59:58.
    Clock::Get().SetNow(sys_days(2030y / May / 6) + 21h);
    run.stage.Run(1.1);
    SceneObject& canvas = run.controller->Object().AddChild("Labels");
    canvas.Add<Canvas>();
    const auto points = Kit::AddText(canvas, {}, {}, Kit::Middle({300, 80}));
    points->Object().Add<DailyMissionsPtsWidget>();
    const auto time = Kit::AddClockText(canvas, "UI/Timer/Clock", {}, Kit::Middle({300, 80}));
    time->Object().Add<TimerView>({.smartTerm = false});
    time->Object().Add<DailyMissionTimerBridge>();
    run.stage.Run(0.1);
    EXPECT_EQ(points->Text(), "0");
    EXPECT_EQ(time->Text(), "02:59:58");

    auto& missions = run.Get<DailyMissionsService>();
    missions.CompleteAllMissionsForDebug();
    const std::string first = missions.Missions()[0].id;
    missions.TryClaim(first);
    // No frame runs after the claim, so the label has to change at once.
    EXPECT_EQ(points->Text(), std::to_string(missions.Config().Find(first)->points));

    Clock::Get().SetNow(sys_days(2030y / May / 7) + 1h);
    run.stage.Run(2);
    EXPECT_EQ(points->Text(), "0");
    // The last digit is left open, as it depends on the frames.
    EXPECT_TRUE(time->Text().starts_with("22:59:5")) << time->Text();
}
