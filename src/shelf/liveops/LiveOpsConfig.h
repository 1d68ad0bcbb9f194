#pragma once

#include <string_view>

// Settings of the live-ops client that a game may bring along. So far there is nothing to set.
struct LiveOpsConfig {
    static constexpr std::string_view ObjectName = "LiveOpsSettings";
};
