#pragma once

#include "framework/app/IInitializableService.h"
#include "shelf/season/SeasonIsoWeekUtility.h"

// The device's date and time, and the week of the season catalogue that they belong to.
class TimeService final : public IInitializableService {
public:
    void Initialize() override {}

    DateTime Now() const { return DateTime::Now(); }
    DateTime Today() const { return Now().Date(); }
    DateTime UtcNow() const { return DateTime::UtcNow(); }

    int GetSeasonCatalogIsoWeek() const { return SeasonIsoWeekUtility::GetWeekNumberForCatalog(Now()); }
    // The same for callers that have no service.
    static int GetSeasonCatalogIsoWeekOrFallback() { return TimeService().GetSeasonCatalogIsoWeek(); }
};
