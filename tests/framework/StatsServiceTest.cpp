#include "framework/app/StatsService.h"

#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "framework/TemporaryFolder.h"
#include "framework/storage/StorageFactory.h"

#include <gtest/gtest.h>

namespace {

// The game is installed an hour before midnight, in time zones west and east of Greenwich.
TEST(StatsService, CountsSessionsAndTheDaysOfThePlayersCalendar) {
    for (const std::chrono::seconds ahead : {-5h, 9h}) {
        const TemporaryFolder folder;
        StorageFactory storages(folder.Path());
        const Clock::Moment evening = std::chrono::sys_days(std::chrono::May / 1 / 2024) + 23h - ahead;
        Clock::Get().Hold(evening, ahead);

        const StatsService first(storages);
        EXPECT_EQ(first.SessionNumber(), 1);
        EXPECT_EQ(first.DaysSinceInstall(), 0);
        Clock::Get().Advance(90);
        EXPECT_EQ(first.SessionDuration(), 90s);

        const StatsService second(storages);
        EXPECT_EQ(second.SessionNumber(), 2);
        EXPECT_EQ(second.InstallDate(), first.InstallDate());
        EXPECT_NE(second.SessionId(), first.SessionId());
        EXPECT_EQ(second.DaysSinceInstall(), 0);
        Clock::Get().SetNow(evening + 70min);
        EXPECT_EQ(second.DaysSinceInstall(), 1);
        ResetProcessWide();
    }
}

// A flat battery sets the date back for a while. If the game was installed with a future date, the earlier
// one stays.
TEST(StatsService, CorrectsTheInstallDateIfTheClockStaysBeforeIt) {
    const TemporaryFolder folder;
    StorageFactory storages(folder.Path());
    const Clock::Moment install = std::chrono::sys_days(std::chrono::May / 1 / 2030);
    struct Session {
        int day;  // from the installation
        bool isBeforeInstall;
        int daysSinceInstall;
    };
    const Session sessions[] = {
        {0, false, 0},        {-20000, true, -20000}, {-19999, true, -19999}, {2, false, 2},
        {-1500, true, -1500}, {-1499, true, -1499},   {-1497, false, 3},      {-1400, false, 100},
    };
    for (const Session& session : sessions) {
        SCOPED_TRACE(session.day);
        Clock::Get().Hold(install + std::chrono::days(session.day));
        const StatsService stats(storages);
        EXPECT_EQ(stats.IsBeforeInstall(), session.isBeforeInstall);
        EXPECT_EQ(stats.DaysSinceInstall(), session.daysSinceInstall);
    }
    ResetProcessWide();
}

}  // namespace
