#include "debug/overlay/DebugToolBuilder.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "events/collect/CollectEventModel.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

#include <array>
#include <clocale>
#include <ctime>

static CollectEventModel& Events() {
    return Scenes::Get().Services().Get<CollectEventModel>();
}

// In the device's time zone and date format.
static std::string ShortForm(DateTime time) {
    std::setlocale(LC_TIME, "");
    const std::time_t seconds = time.ToUnixMilliseconds() / 1000;
    std::array<char, 64> text{};
    std::strftime(text.data(), text.size(), "%x %H:%M", std::localtime(&seconds));
    return text.data();
}

static void LogEvent(const std::optional<CollectEvent>& event) {
    if (!event) return Log::Message("[CollectEventCheat] No event");
    Log::Message("[CollectEventCheat] {} {} tier {}/{} progress {} ends {}", event->id.ToString(),
                 event->isActive ? "Active" : "Cooldown", event->tier, event->tiers.size(), event->gems,
                 ShortForm(event->endTime));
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
