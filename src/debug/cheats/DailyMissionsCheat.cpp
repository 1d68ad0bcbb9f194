#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "events/missions/DailyMissionsService.h"

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Daily Missions", "Game").AddClosingButton("Complete All Missions", [] {
        Scenes::Get().Services().Get<DailyMissionsService>().CompleteAllMissionsForDebug();
    });
});
