#pragma once

#include "SharedCode/Configs/GeneralConfig.h"
#include "ads-analytics/ads/BaseAdsRestriction.h"
#include "framework/config/IConfigProvider.h"

class ContainerBuilder;
class ILevelProgressionService;
class ITimeProvider;
class StatsService;

// Rules from the game configuration's AdsConfig. Without a configuration everything is allowed.
class GameConfigAdRestriction : public BaseAdsRestriction {
public:
    GameConfigAdRestriction(AdFormat format, IConfigProvider<AdsConfig>& config)
        : BaseAdsRestriction(format), _config(config) {}

protected:
    std::shared_ptr<const AdsConfig> Config() const { return _config.GetConfig(); }

private:
    IConfigProvider<AdsConfig>& _config;
};

class AdsLevelRequiredRestriction final : public GameConfigAdRestriction {
public:
    AdsLevelRequiredRestriction(AdFormat format, int AdsConfig::*firstLevel,
                                IConfigProvider<AdsConfig>& config, ILevelProgressionService& levels)
        : GameConfigAdRestriction(format, config), _firstLevel(firstLevel), _levels(levels) {}

private:
    bool Allows(const std::string& placement) override;

    int AdsConfig::*_firstLevel;
    ILevelProgressionService& _levels;
};

class AdsPlacementEnabledRestriction final : public GameConfigAdRestriction {
public:
    using GameConfigAdRestriction::GameConfigAdRestriction;

private:
    bool Allows(const std::string& placement) override;
};

// A pause between ads of one format.
class AdsCoolOffRestriction final : public GameConfigAdRestriction {
public:
    using GameConfigAdRestriction::GameConfigAdRestriction;

    void ProcessAdShowResult(const AdShowResult& result) override;

private:
    bool Allows(const std::string& placement) override;

    double _end = 0;  // not kept across launches
};

class AdsCoolOffFromInstallRestriction final : public GameConfigAdRestriction {
public:
    AdsCoolOffFromInstallRestriction(AdFormat format, IConfigProvider<AdsConfig>& config, ITimeProvider& time,
                                     StatsService& stats)
        : GameConfigAdRestriction(format, config), _time(time), _stats(stats) {}

private:
    bool Allows(const std::string& placement) override;

    ITimeProvider& _time;
    StatsService& _stats;
};

class AdsCoolOffFromSessionStartRestriction final : public GameConfigAdRestriction {
public:
    using GameConfigAdRestriction::GameConfigAdRestriction;

private:
    bool Allows(const std::string& placement) override;
};

void RegisterAdRestrictions(ContainerBuilder& builder);
