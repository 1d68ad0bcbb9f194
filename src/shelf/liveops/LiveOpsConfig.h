#pragma once

#include <string_view>

// Optional settings of the live-ops client. Currently there are none.
struct LiveOpsConfig {
    static constexpr std::string_view ObjectName = "LiveOpsSettings";
};
