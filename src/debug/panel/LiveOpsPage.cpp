#include "debug/cheats/GameServices.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "debug/panel/DebugPanel.h"
#include "debug/time/DebugTimeProvider.h"

static std::string TimeInGame() {
    const DateTime now = Scenes::Get().Services().Get<ITimeProvider>().Now();
    const auto day = now.Calendar();
    const auto minutes = now.TimeOfDay() / 1min;
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}", int(day.year()), unsigned(day.month()),
                       unsigned(day.day()), minutes / 60, minutes % 60);
}

static void ShiftClock(TimeSpan by) {
    if (auto* const clock = FindInGame<DebugTimeProvider>("Clock")) clock->SetOffset(clock->Offset() + by);
}
static void ResetClock() {
    if (auto* const clock = FindInGame<DebugTimeProvider>("Clock")) clock->SetOffset({});
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Live-ops", "Live-ops", 1).AddButton("Live-ops panel", &DebugPanel::Show);
    tools.Group("Clock", "Live-ops", 2)
        .AddInfo("", &TimeInGame)
        .AddButton(
            "+1 hour", [] { ShiftClock(1h); }, true)
        .AddButton(
            "+1 day", [] { ShiftClock(24h); }, true)
        .AddButton("Reset", &ResetClock, true);
});
