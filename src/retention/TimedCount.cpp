#include "retention/TimedCount.h"

#include "engine/core/Clock.h"
#include "engine/core/Strings.h"
#include "engine/device/Preferences.h"

#include <fmt/format.h>

#include <algorithm>

using namespace std::chrono_literals;

// Unix time, the format in which the end is stored.
static std::chrono::seconds Now() {
    return std::chrono::floor<std::chrono::seconds>(Clock::Get().Now().time_since_epoch());
}

int TimedCount::Get() const {
    return Preferences::Get().GetCount(_keys.count);
}

void TimedCount::Set(int count) {
    Preferences::Get().SetInt(_keys.count, count);
    OnChanged();
}

// An unreadable value counts as expired.
std::chrono::seconds TimedCount::End() const {
    return std::chrono::seconds(TryParse<std::int64_t>(Preferences::Get().GetText(_keys.end)).value_or(0));
}

bool TimedCount::IsOver() const {
    return Now() >= End();
}

void TimedCount::SetEnd(std::chrono::seconds end) {
    Preferences::Get().SetText(_keys.end, std::to_string(end.count()));
}

// Clamps an end that lies too far ahead because the device's clock was set back. Corrections of up to a day
// are left alone.
void TimedCount::Renew(int count, std::chrono::seconds length) {
    if (const auto latest = Now() + length + 24h; End() > latest) SetEnd(latest);
    if (!IsOver()) return;
    SetEnd(Now() + length);
    Set(count);
}

void TimedCount::CleanUp() {
    for (const char* key : {_keys.count, _keys.end}) Preferences::Get().Delete(key);
    OnChanged();
}

std::string TimedCount::TimeLeft() const {
    const auto seconds = std::max((End() - Now()).count(), std::chrono::seconds::rep(0));
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}
