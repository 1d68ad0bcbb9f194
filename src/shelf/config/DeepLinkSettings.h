#pragma once

#include "framework/records/Record.h"

#include <string>
#include <string_view>
#include <vector>

// The custom URL schemes that the game registers with the system, as in "scheme://level?level_layout=…".
struct DeepLinkSettings {
    static constexpr std::string_view SettingsObjectName = "DeepLink";

    std::vector<std::string> urlSchemes;
    RECORD(DeepLinkSettings, (urlSchemes))
};
