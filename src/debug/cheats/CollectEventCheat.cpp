/*
 * Adds buttons that start the next collect event, add its currency and log its state. The services
 * are looked up at each press, and a missing one gives a warning instead of a change.
 */
#include "debug/cheats/GameServices.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "events/collect/CollectEventModel.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

#include <array>
#include <clocale>
#include <ctime>

constexpr std::string_view Cheat = "CollectEventCheat";

// In the device's time zone and date format.
static std::string ShortForm(DateTime time) {
    // Takes the date format from the environment; otherwise %x would use the "C" locale. The
    // setting holds for the whole process.
    std::setlocale(LC_TIME, "");
    // The C time functions count whole seconds, so 1500 milliseconds become 1.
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

static void StartNextEvent() {
    if (auto* const events = FindInGame<CollectEventModel>(Cheat)) LogEvent(events->StartNextEvent());
}

static void LogCurrentEvent() {
    if (auto* const events = FindInGame<CollectEventModel>(Cheat)) LogEvent(events->GetCurrentEvent());
}

// Logs after adding, so that the line can show the result. The event is logged even if there was
// no currency service to add to.
static void AddGems(int count) {
    if (auto* const balances = FindInGame<CurrencyService>(Cheat))
        balances->Add(CurrencyIds::Collectible, count);
    LogCurrentEvent();
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Collect Event", "Game")
        .AddClosingButton("Start Next Event", &StartNextEvent)
        .AddClosingButton("Add 5 Collectible", [] { AddGems(5); })
        .AddClosingButton("Add 20 Collectible", [] { AddGems(20); })
        .AddClosingButton("Log Current Event", &LogCurrentEvent);
});
