/*
 * Adds a button that completes all daily missions, or logs a warning if their service is not there
 * yet.
 */
#include "debug/cheats/GameServices.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "events/missions/DailyMissionsService.h"

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Daily Missions", "Game").AddClosingButton("Complete All Missions", [] {
        if (auto* const missions = FindInGame<DailyMissionsService>("DailyMissionsCheat"))
            missions->CompleteAllMissionsForDebug();
    });
});
