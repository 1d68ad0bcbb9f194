#pragma once

#include "framework/config/ConfigProviders.h"
#include "framework/records/Record.h"

#include <string>
#include <string_view>
#include <vector>

// The custom URL schemes of the game, as in "scheme://level?level_layout=…". Installing the game registers
// them with the system: see tools/install-desktop-entry.cmake.
struct DeepLinkSettings {
    static constexpr std::string_view SettingsObjectName = "DeepLink";

    std::vector<std::string> urlSchemes;
    RECORD(DeepLinkSettings, (urlSchemes))

    static ConfigOf<DeepLinkSettings> Load(const ConfigProviderFactory& settings) {
        return settings.LoadSettings<DeepLinkSettings>(SettingsObjectName);
    }
};
