/*
 * Renews a count under a clock that jumps, to see how far ahead its end may lie.
 */
#include "retention/TimedCount.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

TEST(TimedCount, EndsThatAreTooFarAheadAreClamped) {
    using std::chrono::hours;
    Stage stage;
    TimedCount spins({.count = "spins", .end = "end"});
    const Clock::Moment today = Clock::Get().Now();
    const auto spinsAt = [&](hours later) {
        Clock::Get().SetNow(today + later);
        spins.Renew(5, hours(24));
        return spins.Get();
    };
    EXPECT_EQ(spinsAt(hours(6)), 5);
    spins.Set(0);
    // Renewed at 6 hours, the count ends at 6 + 24 = 30.
    EXPECT_EQ(spinsAt(hours(0)), 0);
    EXPECT_EQ(spins.TimeLeft(), "30:00:00") << "a clock that was set back a little gains nothing";

    // Here the end lies 366 days ahead. Back at today it is cut to 48 hours.
    EXPECT_EQ(spinsAt(hours(365 * 24)), 5);
    spins.Set(0);
    EXPECT_EQ(spinsAt(hours(0)), 0);
    EXPECT_EQ(spinsAt(hours(47)), 0);
    EXPECT_EQ(spinsAt(hours(48)), 5);
}
