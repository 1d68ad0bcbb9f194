#include "framework/app/StatsService.h"

#include "engine/core/ClampedCount.h"
#include "framework/storage/StorageFactory.h"

#include <random>
#include <utility>

constexpr TimeSpan WrongDateLasts = 3 * 24h;     // at most, as most devices soon get the right one
constexpr TimeSpan FlatBatteryLasts = 60 * 24h;  // at most, on devices without a network

namespace {

struct StatsInfo {
    DateTime installDate;
    int sessionNumber = 0;
    DateTime earlierDate;  // start of an unbroken series of sessions before the install date, if any
    bool isInstallDateConfirmed = false;  // by a session days later, or by the clock's return to it
    RECORD(StatsInfo, (installDate, "install_date"), (sessionNumber, "session_number"),
           (earlierDate, "earlier_date"), (isInstallDateConfirmed, "install_date_confirmed"))
};

// A date before the installation counts as wrong. But if the clock keeps running there for days, the install
// date was wrong: the game was installed while the device's date was in the future. A confirmed install date
// is corrected much later, because that costs the progress of the season and the calendar.
void CorrectInstallDate(StatsInfo& info, DateTime now) {
    if (now >= info.installDate) {
        info.isInstallDateConfirmed |= info.earlierDate.IsSet() || now - info.installDate >= WrongDateLasts;
        info.earlierDate = {};
    } else if (!info.earlierDate.IsSet() || now < info.earlierDate) {
        info.earlierDate = now;
    } else if (now - info.earlierDate >= (info.isInstallDateConfirmed ? FlatBatteryLasts : WrongDateLasts)) {
        info.installDate = std::exchange(info.earlierDate, {});
    }
}

// Doesn't use the game's random generator: two devices with the same seed would get the same id.
std::string RandomUuid() {
    std::random_device random;
    const std::uint32_t a = random(), d = random();
    const std::uint32_t b = (random() & ~0xF000u) | 0x4000u;          // version 4
    const std::uint32_t c = (random() & ~0xC0000000u) | 0x80000000u;  // RFC 4122 variant
    return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:04x}{:08x}", a, b >> 16, b & 0xFFFF, c >> 16,
                       c & 0xFFFF, d);
}

}  // namespace

StatsService::StatsService(StorageFactory& storages)
    : _sessionId(RandomUuid()), _sessionStartedAt(DateTime::UtcNow()) {
    const auto storage = storages.Create("Stats/stats", StatsInfo{});
    StatsInfo& info = storage->Load();
    if (!info.installDate.IsSet()) info.installDate = _sessionStartedAt;
    CorrectInstallDate(info, _sessionStartedAt);
    CountUp(info.sessionNumber);
    _installDate = info.installDate;
    _sessionNumber = info.sessionNumber;
    storage->Save(info);
}

int StatsService::DaysSinceInstall() const {
    return static_cast<int>((DateTime::Now().Date() - _installDate.ToLocal().Date()) / 24h);
}

TimeSpan StatsService::SessionDuration() const {
    return DateTime::UtcNow() - _sessionStartedAt;
}
