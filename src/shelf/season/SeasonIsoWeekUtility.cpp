/*
 * Converts dates to week numbers and picks the season whose range holds a week. The functions that
 * take a time or use the current one end in ResolveForIsoWeek(), which tries the entries in order,
 * so the earlier of two overlapping seasons wins. The result refers into the catalogue, which must
 * outlive it.
 */
#include "shelf/season/SeasonIsoWeekUtility.h"

#include <algorithm>

constexpr int WeeksOfYear = 52;

// ISO week numbering: a week belongs to the year of its Thursday.
int SeasonIsoWeekUtility::GetWeekNumberForCatalog(DateTime date) {
    // Monday is 1 and Sunday 7, so a Sunday goes back three days to the Thursday of its week.
    const DateTime thursday = date.Date() + 24h * (4 - int(date.Weekday().iso_encoding()));
    const DateTime newYear = DateTime::Of(int(thursday.Calendar().year()), 1, 1, {}, date.GetKind());
    // Friday, 1 January 2021 belongs to Thursday, 31 December 2020, which is 365 days after New
    // Year: week 53, counted as 52.
    return std::min(int((thursday - newYear) / (7 * 24h)) + 1, WeeksOfYear);
}

int SeasonIsoWeekUtility::GetUtcWeekNumberForCatalog() {
    return GetWeekNumberForCatalog(DateTime::UtcNow());
}

// Reversed ranges are swapped: no season spans New Year.
bool SeasonIsoWeekUtility::ContainsIsoWeek(const SeasonPresentationEntry& season, int week) {
    // The braces make minmax() return copies; with two arguments it would return references, which
    // could outlive the temporaries. Weeks 60 to 50 become 50 to 52.
    const auto [first, last] = std::minmax(
        {std::clamp(season.firstWeek, 1, WeeksOfYear), std::clamp(season.lastWeek, 1, WeeksOfYear)});
    week = std::clamp(week, 1, WeeksOfYear);
    return first <= week && week <= last;
}

const SeasonPresentationEntry& SeasonIsoWeekUtility::ResolveForIsoWeek(const SeasonCatalogConfig& catalog,
                                                                       int week) {
    const auto found = std::ranges::find_if(catalog.entries, [&](const SeasonPresentationEntry& season) {
        return ContainsIsoWeek(season, week);
    });
    return found == catalog.entries.end() ? catalog.fallback : *found;
}

const SeasonPresentationEntry& SeasonIsoWeekUtility::ResolveForLocalTime(const SeasonCatalogConfig& catalog,
                                                                         DateTime time) {
    return ResolveForIsoWeek(catalog, GetWeekNumberForCatalog(time));
}

const SeasonPresentationEntry& SeasonIsoWeekUtility::ResolveForCurrentUtcWeek(
    const SeasonCatalogConfig& catalog) {
    return ResolveForIsoWeek(catalog, GetUtcWeekNumberForCatalog());
}
