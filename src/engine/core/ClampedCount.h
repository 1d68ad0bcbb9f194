#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

// A count as an int, never below zero nor above `most`.
constexpr int ClampedCount(std::int64_t count, int most = std::numeric_limits<int>::max()) {
    return int(std::clamp<std::int64_t>(count, 0, most));
}
