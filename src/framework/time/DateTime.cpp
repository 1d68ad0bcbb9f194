#include "framework/time/DateTime.h"

#include <fmt/format.h>

#include <charconv>

using std::chrono::year_month_day;

namespace {

// The whole seconds since the Unix epoch, rounded down, so that a fraction stays positive before 1970 too.
std::int64_t WholeSeconds(std::int64_t ticks) {
    return std::chrono::floor<std::chrono::seconds>(TimeSpan(ticks - DateTime::UnixEpochTicks)).count();
}

std::int64_t Fraction(std::int64_t ticks) {
    return ticks % DateTime::TicksPerSecond;
}

std::int64_t TicksOf(const std::tm& fields, std::int64_t fraction) {
    const auto date = year_month_day(std::chrono::year(fields.tm_year + 1900),
                                     std::chrono::month(static_cast<unsigned>(fields.tm_mon + 1)),
                                     std::chrono::day(static_cast<unsigned>(fields.tm_mday)));
    const std::chrono::seconds sinceEpoch =
        std::chrono::sys_days(date).time_since_epoch() + std::chrono::hours(fields.tm_hour) +
        std::chrono::minutes(fields.tm_min) + std::chrono::seconds(fields.tm_sec);
    return DateTime::FromUnixSeconds(sinceEpoch.count()).Ticks() + fraction;
}

// When the clock goes back, an hour comes twice: it is taken as winter time. The hour that is skipped in
// spring is counted on from before the change. mktime left to itself answers by what it was asked last.
std::time_t MomentOf(const std::tm& local) {
    std::tm winter = local;
    winter.tm_isdst = 0;
    const std::time_t asWinter = std::mktime(&winter);
    if (winter.tm_isdst == 0) return asWinter;
    std::tm summer = local;
    summer.tm_isdst = 1;
    const std::time_t asSummer = std::mktime(&summer);
    return summer.tm_isdst == 1 ? asSummer : asWinter;
}

// Takes fixed numbers of digits from the front of a text.
class Digits {
public:
    explicit Digits(std::string_view text) : _text(text) {}

    bool Take(std::size_t count, int& number) {
        if (_text.size() < count) return false;
        const char* end = _text.data() + count;
        if (_text[0] == '-' || std::from_chars(_text.data(), end, number).ptr != end) return false;
        _text.remove_prefix(count);
        return true;
    }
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

DateTime DateTime::From(std::chrono::system_clock::time_point moment) {
    return DateTime(UnixEpochTicks + std::chrono::floor<TimeSpan>(moment.time_since_epoch()).count());
}

DateTime DateTime::ToLocal() const {
    if (_kind == Kind::Local) return *this;
    if (!IsSet()) return DateTime(0, Kind::Local);
    const std::time_t moment = WholeSeconds(_ticks);
    std::tm fields{};
    localtime_r(&moment, &fields);
    return DateTime(std::max<std::int64_t>(TicksOf(fields, Fraction(_ticks)), 0), Kind::Local);
}

DateTime DateTime::ToUniversal() const {
    if (_kind == Kind::Universal) return *this;
    if (!IsSet()) return DateTime();
    const std::time_t shown = WholeSeconds(_ticks);
    std::tm fields{};
    gmtime_r(&shown, &fields);
    const std::int64_t ticks = FromUnixSeconds(MomentOf(fields)).Ticks() + Fraction(_ticks);
    return DateTime(std::max<std::int64_t>(ticks, 0));
}

std::int64_t DateTime::ToUnixSeconds() const {
    return WholeSeconds(ToUniversal()._ticks);
}

std::int64_t DateTime::ToUnixMilliseconds() const {
    const TimeSpan sinceEpoch(ToUniversal()._ticks - UnixEpochTicks);
    return std::chrono::floor<std::chrono::milliseconds>(sinceEpoch).count();
}

std::string DateTime::ToString() const {
    const DateTime universal = ToUniversal();
    const year_month_day date = universal.Calendar();
    const std::chrono::hh_mm_ss time(universal.TimeOfDay());
    std::string text = fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", int(date.year()),
                                   unsigned(date.month()), unsigned(date.day()), time.hours().count(),
                                   time.minutes().count(), time.seconds().count());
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
    if (year < 1 || !(std::chrono::year(year) / month / day).ok()) return std::nullopt;

    TimeSpan timeOfDay{};
    if (digits.Take("Tt ")) {
        int hours = 0, minutes = 0, seconds = 0;
        if (!digits.Take(2, hours) || !digits.Take(":") || !digits.Take(2, minutes)) return std::nullopt;
        if (digits.Take(":") && !digits.Take(2, seconds)) return std::nullopt;
        if (hours > 23 || minutes > 59 || seconds > 59) return std::nullopt;
        timeOfDay = std::chrono::hours(hours) + std::chrono::minutes(minutes) + std::chrono::seconds(seconds);
        if (digits.Take(".")) {
            int digit = 0;
            if (!digits.Take(1, digit)) return std::nullopt;
            std::int64_t worth = TicksPerSecond / 10;
            do {
                timeOfDay += TimeSpan(digit * worth);
                worth /= 10;
            } while (digits.Take(1, digit));
        }
    }

    TimeSpan offset{};
    const bool west = digits.Next() == '-';
    if (digits.Take("+-")) {
        int hours = 0, minutes = 0;
        if (!digits.Take(2, hours)) return std::nullopt;
        digits.Take(":");
        if (!digits.AtEnd() && !digits.Take(2, minutes)) return std::nullopt;
        if (hours > 14 || minutes > 59) return std::nullopt;
        offset = std::chrono::hours(hours) + std::chrono::minutes(minutes);
        if (west) offset = -offset;
    } else {
        digits.Take("Zz");
    }
    if (!digits.AtEnd()) return std::nullopt;
    const DateTime moment = Of(year, month, day, timeOfDay) - offset;
    return DateTime(std::max<std::int64_t>(moment.Ticks(), 0));
}
