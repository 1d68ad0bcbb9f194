#include "debug/overlay/DebugToolBuilder.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "events/collect/CollectEventModel.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

static CollectEventModel& Events() {
    return Scenes::Get().Services().Get<CollectEventModel>();
}

static void LogEvent(const std::optional<CollectEvent>& event) {
    if (!event) return Log::Message("[CollectEventCheat] No event");
    Log::Message("[CollectEventCheat] {} {} tier {}/{} progress {} ends {}", event->id.ToString(),
                 event->isActive ? "Active" : "Cooldown", event->tier, event->tiers.size(), event->gems,
                 event->endTime.ToString());
}

static void AddGems(int count) {
    Scenes::Get().Services().Get<CurrencyService>().Add(CurrencyIds::Collectible, count);
    LogEvent(Events().GetCurrentEvent());
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Collect Event", "Game")
        .AddClosingButton("Start Next Event", [] { LogEvent(Events().StartNextEvent()); })
        .AddClosingButton("Add 5 Collectible", [] { AddGems(5); })
        .AddClosingButton("Add 20 Collectible", [] { AddGems(20); })
        .AddClosingButton("Log Current Event", [] { LogEvent(Events().GetCurrentEvent()); });
});
