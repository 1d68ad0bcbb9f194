/*
 * Checks how moments are read from ISO text, written back in universal time and converted to and
 * from the device's local time. The local cases replace the process's time zone for their
 * duration, so their results do not depend on the machine.
 */
#include "framework/time/DateTime.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

// Sets the device's time zone until the end of the scope.
class DeviceTimeZone {
public:
    explicit DeviceTimeZone(const char* zone) {
        // The value is copied, because the pointer from getenv may not outlive the next setenv. An
        // empty optional means that TZ was not set and has to be removed again at the end.
        if (const char* before = std::getenv("TZ")) _before = before;
        Set(zone);
    }
    ~DeviceTimeZone() { Set(_before ? _before->c_str() : nullptr); }

private:
    static void Set(const char* zone) {
        zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
        // Makes the C library take up the changed variable.
        tzset();
    }

    std::optional<std::string> _before;
};

TEST(DateTime, ReadsAndWritesIsoText) {
    // Text without an offset is taken as universal. An offset is subtracted: 00:10 at -0130
    // becomes 01:40. Fractions keep up to seven digits and lose trailing zeros.
    const std::pair<const char*, const char*> cases[] = {
        {"2024-05-01T10:30:00+02:00", "2024-05-01T08:30:00Z"},
        {"2024-05-01T10:30", "2024-05-01T10:30:00Z"},
        {"2024-02-29", "2024-02-29T00:00:00Z"},
        {"1969-12-31T23:59:59.9999999Z", "1969-12-31T23:59:59.9999999Z"},
        {"2024-01-01 00:10:00.120-0130", "2024-01-01T01:40:00.12Z"},
    };
    for (const auto& [text, universal] : cases) {
        ASSERT_TRUE(DateTime::Parse(text)) << text;
        EXPECT_EQ(DateTime::Parse(text)->ToString(), universal);
    }
    for (const char* text : {"", "2024", "2023-02-29", "2024-01-01T25:00", "2024-01-01T10:00:00.Z",
                             "2024-01-01x", "2024-01-01T10:00:00+"})
        EXPECT_FALSE(DateTime::Parse(text)) << text;
}

TEST(DateTime, LocalAndUniversalAreTheSameMoment) {
    const DeviceTimeZone west("EST5EDT,M3.2.0,M11.1.0");
    // In May this zone is four hours behind, so 21:00 on the 1st is 01:00 on the 2nd in universal
    // time.
    const DateTime evening = DateTime::Of(2024, 5, 1, 21h, DateTime::Kind::Local);
    EXPECT_EQ(evening, DateTime::Of(2024, 5, 2, 1h));
    EXPECT_EQ(evening.ToUniversal().ToLocal().Date().Calendar().day(), std::chrono::day(1));
    EXPECT_EQ(DateTime::Of(2024, 5, 2, 2h) - evening, 1h);
    EXPECT_EQ(evening.ToUnixMilliseconds(), 1714611600000);
    EXPECT_FALSE(DateTime().ToLocal().IsSet());

    // A count beyond the calendar's range is held at its last millisecond instead of overflowing.
    EXPECT_EQ(DateTime::FromUnixMilliseconds(std::numeric_limits<std::int64_t>::max()).ToString(),
              "9999-12-31T23:59:59.999Z");

    // The hour that is skipped in spring and the one that comes twice in autumn.
    EXPECT_EQ(DateTime::Of(2024, 3, 10, 2h + 30min, DateTime::Kind::Local),
              DateTime::Of(2024, 3, 10, 7h + 30min));
    // Both are read with the winter offset of five hours: 2:30 gives 7:30 and 1:30 gives 6:30.
    EXPECT_EQ(DateTime::Of(2024, 11, 3, 1h + 30min, DateTime::Kind::Local),
              DateTime::Of(2024, 11, 3, 6h + 30min));
    // Both moments show 1:30 on a local clock, so the local value has to carry more than its
    // reading to find the way back.
    for (const TimeSpan time : {5h + 30min, 6h + 30min}) {
        const DateTime moment = DateTime::Of(2024, 11, 3, time);
        EXPECT_EQ(moment.ToLocal().ToUniversal().Ticks(), moment.Ticks());
    }
}

}  // namespace
