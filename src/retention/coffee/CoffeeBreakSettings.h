#pragma once

#include "framework/config/IConfigProvider.h"
#include "framework/records/Record.h"

#include <string>

class IFeaturesModel;
class RemoteConfigProviderFactory;
struct CoffeeBreakConfig;

// What fills a cup, and what a full one brings.
struct CoffeeBreakSettings {
    std::string experiment = "default";
    int maxCoffees = 10;
    int initialValue = 0;          // a new player's first cup holds so many
    std::string rewardedRewardId;  // the cups in this reward are what one ad brings
    int interstitialValue = 1;
    int durationMinutes = 30;
    int earnCooldownSeconds = 0;  // between two ads
    bool isEnabled = false;       // and unlocked

    RECORD(CoffeeBreakSettings, (experiment), (maxCoffees, "max_coffees"), (initialValue, "initial_value"),
           (rewardedRewardId, "rewarded_reward_id"), (interstitialValue, "interstitial_value"),
           (durationMinutes, "duration_min"), (earnCooldownSeconds, "earn_cooldown_sec"))
};

// From the game configuration. The feature must be on there, and the player must have reached it.
class GameCoffeeBreakSettings final : public IConfigProvider<CoffeeBreakSettings> {
public:
    GameCoffeeBreakSettings(IConfigProvider<CoffeeBreakConfig>& config, IFeaturesModel& features)
        : _config(config), _features(features) {}

    std::shared_ptr<const CoffeeBreakSettings> GetConfig() override;

private:
    IConfigProvider<CoffeeBreakConfig>& _config;
    IFeaturesModel& _features;
};

// From the remote values, for a game whose configuration has no coffee break: registered in the place of the
// one above, it is all that changes.
class RemoteCoffeeBreakSettings final : public IConfigProvider<CoffeeBreakSettings> {
public:
    explicit RemoteCoffeeBreakSettings(RemoteConfigProviderFactory& remote);

    std::shared_ptr<const CoffeeBreakSettings> GetConfig() override;

private:
    std::unique_ptr<IConfigProvider<CoffeeBreakSettings>> _settings;
    std::unique_ptr<IConfigProvider<bool>> _isEnabled;
};
