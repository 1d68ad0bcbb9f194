/*
 * Converts between the device clock, local time, UTC and ISO 8601 text, all as counts of 100 ns
 * ticks. ToLocal() and ToUniversal() get the zone's offset from LocalOffset(), which expects UTC
 * ticks. ToString() and ToUnixMilliseconds() go through ToUniversal() first, so local values come
 * out in UTC. Parse() reads its text from front to back with Digits, and each successful Take()
 * moves on to what follows.
 */
#include "framework/time/DateTime.h"

#include "engine/core/Clock.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

using std::chrono::year_month_day;

namespace {

// Offset of local time from UTC. Clamped, because the clock's 64-bit nanoseconds end in 2262.
std::int64_t LocalOffset(std::int64_t ticks) {
    constexpr std::int64_t earliest = DateTime::Of(1700, 1, 1).Ticks(),
                           latest = DateTime::Of(2200, 1, 1).Ticks();
    // A date in 2300 therefore gets the offset in force at the start of 2200.
    const TimeSpan sinceEpoch(std::clamp(ticks, earliest, latest) - DateTime::UnixEpochTicks);
    return TimeSpan(Clock::Get().UtcOffset(Clock::Moment(sinceEpoch))).count();
}

// Takes fixed numbers of digits from the front of a text.
class Digits {
public:
    explicit Digits(std::string_view text) : _text(text) {}

    // Succeeds only if exactly count digits come next. On failure nothing is consumed, but number
    // may already have been overwritten: "1x" leaves 1 in it.
    bool Take(std::size_t count, int& number) {
        if (_text.size() < count) return false;
        const char* end = _text.data() + count;
        // from_chars would accept a minus sign as part of an int, so "-123" would otherwise pass
        // for a four-digit year.
        if (_text[0] == '-' || std::from_chars(_text.data(), end, number).ptr != end) return false;
        _text.remove_prefix(count);
        return true;
    }
    // Takes a single character if it is one of those in anyOf.
    bool Take(std::string_view anyOf) {
        if (_text.empty() || anyOf.find(_text[0]) == std::string_view::npos) return false;
        _text.remove_prefix(1);
        return true;
    }
    char Next() const { return _text.empty() ? '\0' : _text[0]; }
    bool AtEnd() const { return _text.empty(); }

private:
    std::string_view _text;
};

}  // namespace

DateTime DateTime::UtcNow() {
    const auto sinceEpoch = Clock::Get().Now().time_since_epoch();
    // Rounds down to a whole tick, before 1970 too.
    return DateTime(UnixEpochTicks + std::chrono::floor<TimeSpan>(sinceEpoch).count());
}

DateTime DateTime::Now() {
    return UtcNow().ToLocal();
}

DateTime DateTime::ToLocal() const {
    if (_kind == Kind::Local) return *this;
    // Adding an offset to zero would turn "not set" into a real date.
    if (!IsSet()) return DateTime(0, Kind::Local);
    const std::int64_t offset = LocalOffset(_ticks);
    DateTime local(_ticks + offset, Kind::Local);
    // With +2h now and +1h a day later, the clock is set back within that day. The mark lets
    // ToUniversal() tell the first pass of the repeated hour from the second.
    local._isBeforeRepeat = offset > LocalOffset(_ticks + TicksPerDay);
    return local;
}

// The hour repeated in autumn is read as standard time, unless ToLocal() has returned its first pass. The
// hour skipped in spring uses the previous offset.
DateTime DateTime::ToUniversal() const {
    if (_kind == Kind::Universal) return *this;
    if (!IsSet()) return DateTime();
    // The ticks are local here, less than a day away from UTC, so one day to either side gives the
    // offsets around a possible change.
    const std::int64_t before = LocalOffset(_ticks - TicksPerDay), after = LocalOffset(_ticks + TicksPerDay);
    // Example with +2h before and +1h after an autumn change at 01:00 UTC: 02:30 uses +1h and
    // gives 01:30 UTC, or with the mark +2h and 00:30 UTC.
    std::int64_t offset = _isBeforeRepeat ? before : std::min(before, after);
    // An offset is right only if it is in force at the UTC time it leads to. At noon after a
    // spring change from +1h to +2h, +1h fails this test and +2h passes.
    if (LocalOffset(_ticks - offset) != offset) offset = std::max(before, after);
    // Neither offset fits in the hour skipped in spring: 02:30 with +1h before the change becomes
    // 01:30 UTC, which is displayed as 03:30.
    if (LocalOffset(_ticks - offset) != offset) offset = before;
    return DateTime(_ticks - offset);
}

std::int64_t DateTime::ToUnixMilliseconds() const {
    const TimeSpan sinceEpoch(ToUniversal()._ticks - UnixEpochTicks);
    // Rounds down, so one tick before 1970 is -1 and not 0.
    return std::chrono::floor<std::chrono::milliseconds>(sinceEpoch).count();
}

std::string DateTime::ToString() const {
    const DateTime universal = ToUniversal();
    const year_month_day date = universal.Calendar();
    const std::chrono::hh_mm_ss time(universal.TimeOfDay());
    std::string text = fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", int(date.year()),
                                   unsigned(date.month()), unsigned(date.day()), time.hours().count(),
                                   time.minutes().count(), time.seconds().count());
    // The fraction counts ticks, hence seven digits: 2,500,000 is written as ".2500000" and cut to
    // ".25". It isn't zero here, so the cut stops before reaching the point.
    if (const auto fraction = time.subseconds().count()) {
        text += fmt::format(".{:07}", fraction);
        text.erase(text.find_last_not_of('0') + 1);
    }
    return text + 'Z';
}

std::optional<DateTime> DateTime::Parse(std::string_view iso) {
    Digits digits(iso);
    int year = 0, month = 0, day = 0;
    if (!digits.Take(4, year) || !digits.Take("-") || !digits.Take(2, month) || !digits.Take("-") ||
        !digits.Take(2, day))
        return std::nullopt;
    // Four digits allow the year 0, which lies before the first tick. ok() rejects days such as 30
    // February.
    if (year < 1 || !(std::chrono::year(year) / month / day).ok()) return std::nullopt;

    TimeSpan timeOfDay{};
    // The time is optional, and a date alone means midnight.
    if (digits.Take("Tt ")) {
        int hours = 0, minutes = 0, seconds = 0;
        if (!digits.Take(2, hours) || !digits.Take(":") || !digits.Take(2, minutes)) return std::nullopt;
        // Seconds may be left out, but a colon must be followed by them.
        if (digits.Take(":") && !digits.Take(2, seconds)) return std::nullopt;
        if (hours > 23 || minutes > 59 || seconds > 59) return std::nullopt;
        timeOfDay = std::chrono::hours(hours) + std::chrono::minutes(minutes) + std::chrono::seconds(seconds);
        if (digits.Take(".")) {
            int digit = 0;
            if (!digits.Take(1, digit)) return std::nullopt;
            std::int64_t worth = TicksPerSecond / 10;
            // ".25" adds 2 * 1,000,000 and 5 * 100,000 ticks. After seven digits worth is 0, so
            // further digits are consumed without effect.
            do {
                timeOfDay += TimeSpan(digit * worth);
                worth /= 10;
            } while (digits.Take(1, digit));
        }
    }

    TimeSpan offset{};
    // Must be read before Take() consumes the sign.
    const bool west = digits.Next() == '-';
    if (digits.Take("+-")) {
        int hours = 0, minutes = 0;
        if (!digits.Take(2, hours)) return std::nullopt;
        // The colon and the minutes are optional: "+02:00", "+0200" and "+02" are the same.
        digits.Take(":");
        if (!digits.AtEnd() && !digits.Take(2, minutes)) return std::nullopt;
        if (hours > 14 || minutes > 59) return std::nullopt;
        offset = std::chrono::hours(hours) + std::chrono::minutes(minutes);
        if (west) offset = -offset;
    } else {
        // The result doesn't matter, because a text without an offset is read as UTC as well.
        digits.Take("Zz");
    }
    if (!digits.AtEnd()) return std::nullopt;
    // The offset is what local time is ahead of UTC, so it is subtracted: 10:30 at +02:00 is 08:30
    // UTC.
    return Of(year, month, day, timeOfDay) - offset;
}
