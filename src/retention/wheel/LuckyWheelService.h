#pragma once

#include "SharedCode/Ids.h"
#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "retention/TimedCount.h"
#include "rewards/RewardHandler.h"

#include <optional>
#include <vector>

class AdsManager;
class AnalyticsManager;
class DailyMissionsService;
class ILevelProgressionService;
class NavigationTree;
class RewardService;

struct LuckyWheelConfig {
    struct RouletteReward {
        RewardId reward;
        float weight = 1;  // relative to the others; 0 never wins
    };
    int maxSpins = 5;                     // a day: the first one is free, each further one costs an ad
    std::vector<RouletteReward> sectors;  // clockwise
};

LuckyWheelConfig GameLuckyWheel();

// The daily spins and their prizes. A prize is recorded as owed before the wheel turns; if the wheel was
// closed during the ad, the prize is granted when home opens next.
class LuckyWheelService final : public IInitializable, public ITickable, public Kept, public EventListener {
public:
    LuckyWheelService(LuckyWheelConfig config, AdsManager& ads, AnalyticsManager& analytics,
                      RewardService& rewards, RewardHandler& rewardHandler, DailyMissionsService& missions,
                      ILevelProgressionService& levels, NavigationTree& navigation);

    void Initialize() override;
    void Tick() override;

    const LuckyWheelConfig& Config() const { return _config; }
    TimedCount& Spins() { return _spins; }
    bool FreeSpinAvailable() const { return _spins.Get() == _config.maxSpins; }

    // Uses a spin, after its ad if it isn't free, and returns the winning sector. nullopt if no spin was
    // used.
    Task<std::optional<int>> SpinAsync();
    // Grants the prize of the last spin. No-op if it is granted already.
    void PayPrize(int multiplier = 1);

private:
    std::optional<int> DrawSector() const;

    LuckyWheelConfig _config;
    AdsManager& _ads;
    AnalyticsManager& _analytics;
    RewardService& _rewards;
    RewardHandler& _rewardHandler;
    DailyMissionsService& _missions;
    ILevelProgressionService& _levels;
    NavigationTree& _navigation;
    Rewards _prize;  // of the last spin, until granted
    TimedCount _spins{{.count = "wheel_spins", .end = "wheel_cooldown_end_unix"}};
};
