#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

// Converts a count to int, clamped to the range from 0 to `most`.
constexpr int ClampedCount(std::int64_t count, int most = std::numeric_limits<int>::max()) {
    return int(std::clamp<std::int64_t>(count, 0, most));
}

// Increments a stored count, which can have any value if its file is damaged.
constexpr void CountUp(int& count) {
    count = ClampedCount(std::int64_t(count) + 1);
}
