#pragma once

#include "events/season/SeasonEventConfig.h"

// Chooses seasons by the calendar instead of letting them rotate.
namespace SeasonIsoWeekUtility {

int GetWeekNumberForCatalog(DateTime date);  // 1 to 52
int GetUtcWeekNumberForCatalog();

bool ContainsIsoWeek(const SeasonPresentationEntry& season, int week);
// The first season that contains the week, or the fallback.
const SeasonPresentationEntry& ResolveForIsoWeek(const SeasonCatalogConfig& catalog, int week);
const SeasonPresentationEntry& ResolveForLocalTime(const SeasonCatalogConfig& catalog, DateTime time);
const SeasonPresentationEntry& ResolveForCurrentUtcWeek(const SeasonCatalogConfig& catalog);

}  // namespace SeasonIsoWeekUtility
