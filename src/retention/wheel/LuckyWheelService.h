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
    struct Sector {
        RewardId reward;
        float weight = 1;  // beside the others; 0 never wins
    };
    int maxSpins = 5;             // a day: the first one is free, each further one costs an ad
    std::vector<Sector> sectors;  // clockwise
};

LuckyWheelConfig GameLuckyWheel();

// The spins of a day and what they win. The prize is drawn when the wheel begins to turn and is owed from
// then on. Who closed the wheel during the ad before the spin gets it when home opens next.
class LuckyWheelService final : public IInitializable, public ITickable, public Kept, public EventListener {
public:
    LuckyWheelService(LuckyWheelConfig config, AdsManager& ads, AnalyticsManager& analytics,
                      RewardService& rewards, RewardHandler& rewardHandler, DailyMissionsService& missions,
                      ILevelProgressionService& levels, NavigationTree& navigation);

    void Initialize() override;
    void Tick() override;

    const LuckyWheelConfig& Config() const { return _config; }
    TimedCount& Spins() { return _spins; }
    bool IsNextFree() const { return _spins.Get() == _config.maxSpins; }

    // Takes a spin, after its ad if it has one, and tells the sector that wins. None: nothing was taken.
    Task<std::optional<int>> SpinAsync();
    // Pays what the last spin has won, so many times, and only once.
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
    Rewards _prize;  // of the last spin, until it is paid
    TimedCount _spins{{.count = "wheel_spins", .end = "wheel_cooldown_end_unix"}};
};
