/*
 * Defines rules that hold back ads according to the game configuration. The template fetches one
 * configured value, each subclass judges it in Allows, and the base class turns that yes or no
 * into the result callers see. After a show the rules are told how it went, which matters only to
 * the pause between ads, the one rule here with a state of its own.
 */
#pragma once

#include "SharedCode/Configs/GeneralConfig.h"
#include "ads-analytics/ads/BaseAdsRestriction.h"
#include "framework/config/IConfigProvider.h"

class ContainerBuilder;
class ILevelProgressionService;
class ITimeProvider;
class StatsService;

// A rule with a value from the game configuration. The member that holds it is passed to the rule, so one
// class serves several formats. Without a configuration everything is allowed.
template <class T>
class GameConfigAdRestriction : public BaseAdsRestriction {
public:
    GameConfigAdRestriction(AdFormat format, T AdsConfig::*value, IConfigProvider<AdsConfig>& config)
        : BaseAdsRestriction(format), _value(value), _config(config) {}

protected:
    // Reads the configuration anew at each call, so a rule follows a changed value from its next
    // check on. The result is a copy and stays valid without the configuration. An empty result
    // means there is no configuration, and each subclass has to choose a fallback that allows ads.
    std::optional<T> Value() const {
        const auto config = _config.GetConfig();
        return config ? std::optional<T>((*config).*_value) : std::nullopt;
    }

private:
    T AdsConfig::*_value;
    // Not owned, so the provider must outlive the rule.
    IConfigProvider<AdsConfig>& _config;
};

// Holds ads back until the player has reached a level.
class AdsLevelRequiredRestriction final : public GameConfigAdRestriction<int> {
public:
    AdsLevelRequiredRestriction(AdFormat format, int AdsConfig::*firstLevel,
                                IConfigProvider<AdsConfig>& config, ILevelProgressionService& levels)
        : GameConfigAdRestriction(format, firstLevel, config), _levels(levels) {}

private:
    bool Allows(const std::string& placement) override;

    ILevelProgressionService& _levels;
};

// The value type is taken from the configuration member and is itself optional, so Value returns
// an optional within an optional.
class AdsPlacementEnabledRestriction final
    : public GameConfigAdRestriction<decltype(AdsConfig::interstitialEnabledPlacements)> {
public:
    using GameConfigAdRestriction::GameConfigAdRestriction;

private:
    bool Allows(const std::string& placement) override;
};

// A pause between ads of one format.
class AdsCoolOffRestriction final : public GameConfigAdRestriction<TimeSpan> {
public:
    using GameConfigAdRestriction::GameConfigAdRestriction;

    // Starts the pause, and only after a successful show; a failed one leaves the running pause as
    // it is.
    void ProcessAdShowResult(const AdShowResult& result) override;

private:
    bool Allows(const std::string& placement) override;

    // In seconds of the clock's real time. Zero lets the first ad through at once.
    double _end = 0;  // not kept across launches
};

class AdsCoolOffFromInstallRestriction final : public GameConfigAdRestriction<TimeSpan> {
public:
    AdsCoolOffFromInstallRestriction(AdFormat format, TimeSpan AdsConfig::*coolOff,
                                     IConfigProvider<AdsConfig>& config, ITimeProvider& time,
                                     StatsService& stats)
        : GameConfigAdRestriction(format, coolOff, config), _time(time), _stats(stats) {}

private:
    bool Allows(const std::string& placement) override;

    ITimeProvider& _time;
    StatsService& _stats;
};

// Needs no stored time, since the clock alone tells how long the session has run.
class AdsCoolOffFromSessionStartRestriction final : public GameConfigAdRestriction<TimeSpan> {
public:
    using GameConfigAdRestriction::GameConfigAdRestriction;

private:
    bool Allows(const std::string& placement) override;
};

void RegisterAdRestrictions(ContainerBuilder& builder);
