#pragma once

#include "SharedCode/Configs/FeaturesConfig.h"
#include "framework/config/IConfigProvider.h"
#include "framework/storage/IStorage.h"
#include "liveops/rewards/RewardInfo.h"

#include <memory>

class IAnalytics;
class IFeaturesModel;
class ILevelProgressionService;
class ITimeProvider;
class RewardService;
class StatsService;
class StorageFactory;

struct BeginnerBonusStateData {
    bool started = false;
    bool rewardCollected = false;
    std::int64_t startTimeTicks = 0;  // local time

    RECORD(BeginnerBonusStateData, (started), (rewardCollected, "reward_collected"),
           (startTimeTicks, "start_time_ticks"))
};

struct BeginnerBonusState {
    enum Kind {
        Off,  // not started, or finished
        Running,
        RewardReady,
        Failed,  // time is up; there is a consolation reward
    };

    Kind kind = Off;
    float progress = 0;  // 1 at the goal
    RewardId reward;     // to be won, or to be collected
    TimeSpan remaining{};

    bool IsCollectable() const { return kind == RewardReady || kind == Failed; }
    bool operator==(const BeginnerBonusState&) const = default;
};

// One-time reward for new players who win a number of levels in time. Earlier wins count, and the goal can
// still be reached late until the consolation reward is collected.
class BeginnerBonusService {
public:
    BeginnerBonusService(IConfigProvider<BeginnerBonusConfig>& config, IFeaturesModel& features,
                         ILevelProgressionService& levels, RewardService& rewards, ITimeProvider& time,
                         IAnalytics& analytics, StorageFactory& storages, const StatsService& stats);

    // Starts the timer once, if the feature is unlocked; again if the device's date was in the future then.
    void StartIfUnlocked();
    BeginnerBonusState State() const;
    // Ends the bonus and returns its rewards, which the caller must grant at once. Returns nothing, and keeps
    // the bonus, if there is nothing to collect.
    Rewards Collect();

    // Cached for the session once available. Without a configuration the goal is 0 and the popup never opens
    // automatically.
    const BeginnerBonusConfig& Config() const;

private:
    DateTime StartTime() const;

    IConfigProvider<BeginnerBonusConfig>& _configs;
    IFeaturesModel& _features;
    ILevelProgressionService& _levels;
    RewardService& _rewards;
    ITimeProvider& _time;
    IAnalytics& _analytics;
    const StatsService& _stats;
    std::unique_ptr<IStorage<BeginnerBonusStateData>> _record;
    mutable std::shared_ptr<const BeginnerBonusConfig> _config;
};
