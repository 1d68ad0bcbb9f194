/*
 * Checks how dates become season weeks and how a week finds its season in the catalog.
 */
#include "shelf/season/SeasonWeeks.h"

#include <gtest/gtest.h>

TEST(SeasonWeeks, FollowTheCalendar) {
    const auto weekOf = [](int year, int month, int day) {
        return SeasonWeeks::WeekOf(DateTime::Of(year, month, day, {}, DateTime::Kind::Local));
    };
    EXPECT_EQ(weekOf(2024, 12, 29), 52);
    EXPECT_EQ(weekOf(2024, 12, 30), 1) << "its Thursday lies in the next year";
    EXPECT_EQ(weekOf(2027, 1, 1), 52) << "week 53 counts as 52";

    const SeasonCatalog catalog = GameSeasons().catalog;
    EXPECT_EQ(SeasonWeeks::Find(catalog, 17).name, "Glass Garden");
    // Week 53 is accepted here as well and still finds a season.
    EXPECT_EQ(SeasonWeeks::Find(catalog, 53).name, "Lantern Nights");
    // Swapped, the range runs from 3 to 50 and so contains 20.
    EXPECT_TRUE(SeasonWeeks::Covers({.firstWeek = 50, .lastWeek = 3}, 20)) << "a reversed range is swapped";
}
