/*
 * Shows the game's time and shifts it through the offset of the debug clock.
 */
#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/session/ITimeProviderDebug.h"

static ITimeProviderDebug& GameClock() {
    return Scenes::Get().Services().Get<ITimeProviderDebug>();
}

// Adds to the present offset, so presses add up: an hour and then a day put the clock 25 hours
// ahead.
static void GoOnBy(TimeSpan time) {
    GameClock().SetOffset(GameClock().Offset() + time);
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Clock", "Game")
        .AddInfo("The game's time",
                 [] { return Scenes::Get().Services().Get<ITimeProvider>().Now().ToString(); })
        .AddButton("An hour later", [] { GoOnBy(1h); })
        .AddButton("A day later", [] { GoOnBy(24h); })
        .AddButton("The real time", [] { GameClock().SetOffset({}); });
});
