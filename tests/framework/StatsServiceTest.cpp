/*
 * Replays the sessions of a player by holding the process-wide clock at chosen moments and
 * building a new StatsService for each session. All sessions of a case share one temporary folder,
 * which carries the install date and the session count from one instance to the next. Each case
 * ends with ResetProcessWide, since the clock isn't tied to the objects of a test.
 */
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
        // Local 23:00 on 1 May, expressed in UTC. With 9h ahead that is 14:00 UTC on the same day,
        // with -5h it is 04:00 UTC on 2 May.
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
        // 70 minutes after 23:00 it is 00:10 local time: one calendar day further, though far less
        // than 24 hours have passed.
        Clock::Get().SetNow(evening + 70min);
        EXPECT_EQ(second.DaysSinceInstall(), 1);
        ResetProcessWide();
    }
}

// A flat battery sets the date back for a while. If the game was installed with a future date, the earlier
// one stays.
TEST(StatsService, CorrectsTheInstallDateIfTheClockStaysBeforeIt) {
    struct Case {
        const char* history;
        std::vector<int> sessions;  // in days from the first one
        int daysSinceInstall;       // in the last session
    };
    const Case cases[] = {
        {"installed years ahead, just set right", {0, -1500, -1499}, -1499},
        {"installed years ahead, soon set right", {0, -1500, -1499, -1497, -1400}, 100},
        {"installed years ahead, set right after weeks", {0, 20, -1500, -1470, -1440}, 60},
        {"flat battery, until the clock is set", {0, -20000, -19999, 2}, 2},
        {"flat battery again and again", {0, -1500, -1600, -1598, -1700, -1698}, -1698},
        {"flat battery for weeks, after days of play", {0, 3, -20000, -19970}, -19970},
        {"second flat battery in the first days", {0, -1500, 1, -1500, -1490, 12}, 12},
    };
    // Day 0 of each history. The session days are added to it, so -1500 is a date about four years
    // earlier.
    const Clock::Moment install = std::chrono::sys_days(std::chrono::May / 1 / 2030);
    for (const Case& test : cases) {
        SCOPED_TRACE(test.history);
        const TemporaryFolder folder;
        StorageFactory storages(folder.Path());
        for (const int day : test.sessions) {
            Clock::Get().Hold(install + std::chrono::days(day));
            // Building the service is what begins a session, so even an instance that isn't asked
            // anything takes part in the history.
            const StatsService stats(storages);
            if (&day != &test.sessions.back()) continue;
            EXPECT_EQ(stats.DaysSinceInstall(), test.daysSinceInstall);
            EXPECT_EQ(stats.IsBeforeInstall(), test.daysSinceInstall < 0);
        }
        ResetProcessWide();
    }
}

}  // namespace
