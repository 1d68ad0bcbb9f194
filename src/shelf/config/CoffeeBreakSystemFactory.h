#pragma once

#include "retention/coffee/CoffeeBreakSettings.h"

#include <memory>

class CoffeeBreakService;
class IAdsRestriction;
class ITimeProvider;
class Resolver;
class RewardService;

// Makes a coffee break from remote values, for games without one in their configuration.
class CoffeeBreakSystemFactory {
public:
    // The result replaces Instance(). It follows the device's time in UTC if no clock is given.
    static CoffeeBreakService& Create(Resolver& services, CoffeeBreakSettings defaults = {},
                                      ITimeProvider* time = nullptr, RewardService* rewards = nullptr);
    // nullptr before Create.
    static CoffeeBreakService* Instance();
    // Refuses interstitials during a break, while the feature is on.
    static std::unique_ptr<IAdsRestriction> InterstitialRestriction(CoffeeBreakService& coffee);
};
