/*
 * Adds a switch for all ads and one for each ad format, which store their state through
 * AdsDebugTogglePrefs.
 */
#include "ads-analytics/ads/AdsRestrictionChain.h"
#include "debug/overlay/DebugToolBuilder.h"

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Ads", "More", 2);
    const auto addSwitch = [&](std::string_view label, const std::string& key) {
        // The callback owns a copy of the key, since it runs after this function has returned.
        tools.AddToggle(
            std::string(label), [key](bool isOn) { AdsDebugTogglePrefs::Set(key, isOn); },
            AdsDebugTogglePrefs::IsOn(key));
    };
    addSwitch("All", std::string(AdsDebugTogglePrefs::All));
    for (const auto& [format, name] : EnumNames<AdFormat>)
        addSwitch(name, AdsDebugTogglePrefs::KeyFor(format));
});
