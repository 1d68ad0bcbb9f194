#pragma once

#include "events/season/SeasonConfig.h"

// Chooses seasons by the calendar instead of letting them rotate.
namespace SeasonWeeks {

int WeekOf(DateTime date);  // 1 to 52

bool Covers(const SeasonPresentation& season, int week);
// The first season that covers the week, or the fallback.
const SeasonPresentation& Find(const SeasonCatalog& catalog, int week);

}  // namespace SeasonWeeks
