#pragma once

#include "framework/config/IConfigProvider.h"
#include "framework/records/Record.h"

#include <string>

class IFeaturesModel;
struct CoffeeBreakConfig;

struct CoffeeBreakSettings {
    std::string experiment = "default";
    int maxCoffees = 10;
    int initialValue = 0;          // coffees in a new player's first cup
    std::string rewardedRewardId;  // an ad earns as many coffees as this reward has cups
    int interstitialValue = 1;
    int durationMinutes = 30;
    int earnCooldownSeconds = 0;  // between two ads
    bool isEnabled = false;       // enabled and unlocked

    RECORD(CoffeeBreakSettings, (experiment), (maxCoffees, "max_coffees"), (initialValue, "initial_value"),
           (rewardedRewardId, "rewarded_reward_id"), (interstitialValue, "interstitial_value"),
           (durationMinutes, "duration_min"), (earnCooldownSeconds, "earn_cooldown_sec"))
};

// Settings from the game configuration. Enabled only if the feature is enabled and unlocked there.
class GameCoffeeBreakSettings final : public IConfigProvider<CoffeeBreakSettings> {
public:
    GameCoffeeBreakSettings(IConfigProvider<CoffeeBreakConfig>& config, IFeaturesModel& features)
        : _config(config), _features(features) {}

    std::shared_ptr<const CoffeeBreakSettings> GetConfig() override;

private:
    IConfigProvider<CoffeeBreakConfig>& _config;
    IFeaturesModel& _features;
};
