/*
 * Checks the week numbers that choose a season: ISO weeks, whose year is that of their Thursday,
 * with week 53 counted as 52. TimeService gets them from the device's local date.
 */
#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "shelf/season/TimeService.h"

#include <gtest/gtest.h>

TEST(SeasonIsoWeekUtility, FollowTheCalendar) {
    const auto weekOf = [](int year, int month, int day) {
        return SeasonIsoWeekUtility::GetWeekNumberForCatalog(
            DateTime::Of(year, month, day, {}, DateTime::Kind::Local));
    };
    EXPECT_EQ(weekOf(2024, 12, 29), 52);
    EXPECT_EQ(weekOf(2024, 12, 30), 1) << "its Thursday lies in the next year";
    EXPECT_EQ(weekOf(2027, 1, 1), 52) << "week 53 counts as 52";

    const SeasonCatalogConfig catalog = GameSeasons().catalog;
    EXPECT_EQ(SeasonIsoWeekUtility::ResolveForIsoWeek(catalog, 17).name, "Glass Garden");
    EXPECT_EQ(SeasonIsoWeekUtility::ResolveForIsoWeek(catalog, 53).name, "Lantern Nights");
    // Weeks 50 to 3 are read as 3 to 50, which contains 20, and not as a range across the new
    // year.
    EXPECT_TRUE(SeasonIsoWeekUtility::ContainsIsoWeek({.firstWeek = 50, .lastWeek = 3}, 20))
        << "a reversed range is swapped";
}

TEST(TimeService, FollowsTheDevicesDate) {
    // 23:00 plus the offset of two hours is 01:00 on December 30 for the device, which already
    // belongs to week 1.
    Clock::Get().Hold(Clock::Moment(std::chrono::sys_days(std::chrono::year(2024) / 12 / 29) + 23h), 2h);
    EXPECT_EQ(TimeService().Today(), DateTime::Of(2024, 12, 30, {}, DateTime::Kind::Local));
    EXPECT_EQ(TimeService().GetSeasonCatalogIsoWeek(), 1);
    EXPECT_EQ(TimeService::GetSeasonCatalogIsoWeekOrFallback(), 1);
    // The clock is shared through Clock::Get(), so the state is reset for whatever test comes
    // next.
    ResetProcessWide();
}
