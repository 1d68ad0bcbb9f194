/*
 * Holds general switches, values looked up by name, and the settings for ads. GeneralConfig joins
 * fixed flags with lists of named toggles, strings and numbers. Those lists are plain vectors, so
 * nothing here keeps names unique or indexes them. Every setting has a default, which stays in
 * force if the archive lacks the entry.
 */
#pragma once

#include "framework/records/Record.h"
#include "framework/time/DateTime.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// Values that code looks up by name.
template <class T>
struct NamedValue {
    std::optional<std::string> name;
    // Value-initialised: false for a toggle, 0 for a number, unset for a string.
    T value{};

    RECORD(NamedValue, (name, 1), (value, 2))
};
using NamedToggle = NamedValue<bool>;
using NamedString = NamedValue<std::optional<std::string>>;
using NamedNumeric = NamedValue<double>;

struct GeneralConfigValues {
    // std::in_place starts with an empty list instead of an unset one. The type still allows
    // unset, so check before iterating.
    std::optional<std::vector<std::shared_ptr<const NamedToggle>>> toggle{std::in_place};
    std::optional<std::vector<std::shared_ptr<const NamedString>>> string{std::in_place};
    std::optional<std::vector<std::shared_ptr<const NamedNumeric>>> numeric{std::in_place};

    RECORD(GeneralConfigValues, (toggle, 1), (string, 2), (numeric, 3))
};

struct GeneralConfig {
    // Starts with an object of empty lists, so a default GeneralConfig can be read without a null
    // check.
    std::shared_ptr<const GeneralConfigValues> config = std::make_shared<const GeneralConfigValues>();
    bool endGameFlowWithRewards = false;  // the win screen shows what was won
    bool showNextFeatureUnlock = false;
    bool alwaysShowBanner = false;
    bool dailyRewardNewView = false;
    bool homeScreenNewView = false;

    RECORD(GeneralConfig, (config, 1), (endGameFlowWithRewards, 2001), (showNextFeatureUnlock, 2002),
           (alwaysShowBanner, 2003), (dailyRewardNewView, 2004), (homeScreenNewView, 2005))
};

struct AdsConfig {
    int interstitialEnableFromLevelX = 0;
    // The empty braces matter: they make the time span zero instead of leaving it uninitialised.
    TimeSpan interstitialCoolOff{};
    TimeSpan interstitialCoolOffFromInstall{};
    TimeSpan interstitialCoolOffFromSessionStart{};
    std::optional<std::vector<std::optional<std::string>>> interstitialEnabledPlacements{std::in_place};
    int bannerEnableFromLevelX = 0;

    RECORD(AdsConfig, (interstitialEnableFromLevelX, 1), (interstitialCoolOff, 2),
           (interstitialCoolOffFromInstall, 3), (interstitialCoolOffFromSessionStart, 4),
           (interstitialEnabledPlacements, 5), (bannerEnableFromLevelX, 100))
};
