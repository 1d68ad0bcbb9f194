#include "core-play/BoardRun.h"
#include "framework/app/ApplicationLifecycle.h"
#include "liveops/notifications/NotificationDeliveryTracker.h"
#include "liveops/notifications/NotificationService.h"
#include "retention/calendar/DailyLoginService.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// Uses the texts and rules of the real game.
TEST(Reminders, ArePlannedWhenThePlayerLeaves) {
    BoardRun run;
    std::size_t read = run.stage.LogLines().size();
    // The planned times, such as "2024-06-21 10:00", without the texts.
    const auto planned = [&] {
        std::vector<std::string> times;
        for (const auto& lines = run.stage.LogLines(); read < lines.size(); ++read) {
            const std::size_t text = lines[read].find("[Notifications] ");
            if (text != std::string::npos) times.push_back(lines[read].substr(text + 16, 16));
        }
        return times;
    };
    auto& lifecycle = run.Get<ApplicationLifecycle>();
    lifecycle.SetPaused(true);
    EXPECT_THAT(planned(), ElementsAre("2024-06-21 10:00")) << "the calendar is still locked";
    lifecycle.SetPaused(false);
    EXPECT_THAT(planned(), ElementsAre("All are cleared"));
    while (run.controller->DisplayLevelNumber() < 8) run.controller->ForceNext();
    lifecycle.SetPaused(true);
    EXPECT_THAT(planned(),
                ElementsAre("2024-06-18 16:00", "2024-06-19 10:00", "2024-06-20 10:00", "2024-06-21 10:00"));

    // After all cards of a week, the next one begins at the same time of day as this one.
    lifecycle.SetPaused(false);
    auto& login = run.Get<DailyLoginService>();
    for (int day = 1; day <= 7; ++day) {
        if (day > 1) run.stage.Frame(24 * 3600);
        EXPECT_FALSE(login.ClaimDayReward(false).empty()) << day;
    }
    planned();
    lifecycle.SetPaused(true);
    EXPECT_THAT(planned(), ElementsAre("2024-06-25 12:00", "2024-06-26 10:00", "2024-06-27 10:00"));

    // Checking for delivered notifications doesn't affect the pending ones.
    run.stage.Frame(25 * 3600);
    run.Get<NotificationService>().CheckOpenedAndDelivered();
    EXPECT_EQ(run.Get<NotificationDeliveryTracker>().Scheduled().size(), 2u);
    EXPECT_THAT(planned(), ElementsAre());
}
