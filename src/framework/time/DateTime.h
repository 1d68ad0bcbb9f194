#pragma once

#include <algorithm>
#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A duration in ticks of 100 ns, to which std::chrono durations convert: TimeSpan day = 24h. Like an int it
// has no default value, so members need an initialiser: TimeSpan pause{}.
using TimeSpan = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

using namespace std::chrono_literals;

constexpr double TotalSeconds(TimeSpan span) {
    return std::chrono::duration<double>(span).count();
}
constexpr TimeSpan FromSeconds(double seconds) {
    return std::chrono::duration_cast<TimeSpan>(std::chrono::duration<double>(seconds));
}

// A date and time of day, local or UTC, in ticks of 100 ns since the start of year 1. Zero means "not set".
//
// Two values of the same kind are compared and subtracted as displayed, so local dates are whole days apart
// even across a daylight saving change; mixed kinds are converted to UTC first. Date() and the fields never
// convert: call ToLocal() first for the player's calendar day.
class DateTime {
public:
    enum class Kind { Universal, Local };

    static constexpr std::int64_t TicksPerSecond = 10'000'000;
    static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;
    static constexpr std::int64_t UnixEpochTicks = 719'162 * TicksPerDay;
    static constexpr std::int64_t EndTicks = 3'652'059 * TicksPerDay;  // of the year 9999

    constexpr DateTime() = default;
    // Clamped to the years 1 to 9999, so that a stored value can't let calculations overflow.
    constexpr explicit DateTime(std::int64_t ticks, Kind kind = Kind::Universal)
        : _ticks(std::clamp<std::int64_t>(ticks, 0, EndTicks - 1)), _kind(kind) {}
    // The fields must form a valid date and time.
    static constexpr DateTime Of(int year, int month, int day, TimeSpan timeOfDay = {},
                                 Kind kind = Kind::Universal) {
        const auto date = std::chrono::year(year) / month / day;
        const TimeSpan sinceEpoch = std::chrono::sys_days(date).time_since_epoch() + timeOfDay;
        return DateTime(UnixEpochTicks + sinceEpoch.count(), kind);
    }
    // Clamped to the years 1 to 9999.
    static constexpr DateTime FromUnixSeconds(std::int64_t seconds) {
        return FromUnix(seconds, TicksPerSecond);
    }
    static constexpr DateTime FromUnixMilliseconds(std::int64_t milliseconds) {
        return FromUnix(milliseconds, TicksPerSecond / 1000);
    }
    // The device clock, in local time and in UTC.
    static DateTime Now();
    static DateTime UtcNow();

    // Reads ISO 8601, such as "2024-05-01T10:30:00+02:00". Returns UTC, and assumes it without an offset.
    static std::optional<DateTime> Parse(std::string_view iso);
    // ISO 8601 in UTC: "2024-05-01T08:30:00.25Z".
    std::string ToString() const;

    constexpr bool IsSet() const { return _ticks != 0; }
    constexpr std::int64_t Ticks() const { return _ticks; }
    constexpr Kind GetKind() const { return _kind; }

    // Use the device's time zone. A value that isn't set stays unset.
    DateTime ToLocal() const;
    DateTime ToUniversal() const;
    std::int64_t ToUnixMilliseconds() const;

    constexpr DateTime Date() const { return DateTime(_ticks - _ticks % TicksPerDay, _kind); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TicksPerDay); }
    constexpr std::chrono::year_month_day Calendar() const { return SysDays(); }
    constexpr std::chrono::weekday Weekday() const { return SysDays(); }

    // Shifts the displayed time: local values ignore daylight saving changes.
    constexpr DateTime operator+(TimeSpan span) const { return DateTime(_ticks + span.count(), _kind); }
    constexpr DateTime operator-(TimeSpan span) const { return DateTime(_ticks - span.count(), _kind); }
    constexpr DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    constexpr DateTime& operator-=(TimeSpan span) { return *this = *this - span; }

    friend TimeSpan operator-(const DateTime& a, const DateTime& b) {
        return TimeSpan(a.TicksBeside(b) - b.TicksBeside(a));
    }
    friend bool operator==(const DateTime& a, const DateTime& b) {
        return a.TicksBeside(b) == b.TicksBeside(a);
    }
    friend std::strong_ordering operator<=>(const DateTime& a, const DateTime& b) {
        return a.TicksBeside(b) <=> b.TicksBeside(a);
    }

private:
    static constexpr DateTime FromUnix(std::int64_t count, std::int64_t ticksEach) {
        const std::int64_t first = -(UnixEpochTicks / ticksEach),
                           last = (EndTicks - UnixEpochTicks) / ticksEach - 1;
        return DateTime(UnixEpochTicks + (count < first ? first : count > last ? last : count) * ticksEach);
    }
    std::int64_t TicksBeside(const DateTime& other) const {
        return _kind == other._kind ? _ticks : ToUniversal()._ticks;
    }
    constexpr std::chrono::sys_days SysDays() const {
        return std::chrono::sys_days(
            std::chrono::days((_ticks - UnixEpochTicks - _ticks % TicksPerDay) / TicksPerDay));
    }

    std::int64_t _ticks = 0;
    Kind _kind = Kind::Universal;
    bool _isBeforeRepeat = false;  // converted within the last day before the clock is set back
};
