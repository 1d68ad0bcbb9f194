#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "liveops/session/DebugTimeProvider.h"

static DebugTimeProvider& GameClock() {
    return Scenes::Get().Services().Get<DebugTimeProvider>();
}

static void GoOnBy(TimeSpan time) {
    GameClock().SetOffset(GameClock().Offset() + time);
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Clock", "Game")
        .AddInfo("The game's time", [] { return GameClock().Now().ToString(); })
        .AddButton("An hour later", [] { GoOnBy(1h); })
        .AddButton("A day later", [] { GoOnBy(24h); })
        .AddButton("The real time", [] { GameClock().SetOffset({}); });
});
