#pragma once

#include "events/season/SeasonEventConfig.h"

// Chooses seasons by the calendar instead of letting them rotate.
namespace SeasonIsoWeekUtility {

int GetWeekNumberForCatalog(DateTime date);  // 1 to 52

bool Covers(const SeasonPresentationEntry& season, int week);
// The first season that covers the week, or the fallback.
const SeasonPresentationEntry& Find(const SeasonCatalogConfig& catalog, int week);

}  // namespace SeasonIsoWeekUtility
