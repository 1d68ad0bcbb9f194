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
class StorageFactory;

struct BeginnerBonusRecord {
    bool started = false;
    bool rewardCollected = false;
    std::int64_t startTimeTicks = 0;  // as the player's clock showed it

    RECORD(BeginnerBonusRecord, (started), (rewardCollected, "reward_collected"),
           (startTimeTicks, "start_time_ticks"))
};

// How the bonus stands at this moment.
struct BeginnerBonusState {
    enum Kind {
        Off,  // not begun, or over for good
        Running,
        RewardReady,
        Failed,  // time is up; there is a consolation
    };

    Kind kind = Off;
    float progress = 0;  // 1 at the goal
    RewardId reward;     // to be won, or to be collected
    TimeSpan remaining{};

    bool IsCollectable() const { return kind == RewardReady || kind == Failed; }
};

// A reward for new players who win so many levels in time, once. Levels that were won before count, and who
// reaches the goal late still gets it, as long as the consolation isn't collected.
class BeginnerBonusService {
public:
    BeginnerBonusService(IConfigProvider<BeginnerBonusConfig>& config, IFeaturesModel& features,
                         ILevelProgressionService& levels, RewardService& rewards, ITimeProvider& time,
                         IAnalytics& analytics, StorageFactory& storages);

    // The time begins, unless it has, or the player hasn't come so far.
    void StartIfUnlocked();
    BeginnerBonusState State() const;
    // Ends the bonus and gives what the player gets for it: pay it at once. Nothing when there is nothing to
    // collect; then the bonus stays.
    Rewards Collect();

    // Without a configuration there is no goal, and nothing shows itself. Once there has been one, the player
    // keeps its rules until the game ends.
    const BeginnerBonusConfig& Config() const;

private:
    DateTime StartTime() const;

    IConfigProvider<BeginnerBonusConfig>& _configs;
    IFeaturesModel& _features;
    ILevelProgressionService& _levels;
    RewardService& _rewards;
    ITimeProvider& _time;
    IAnalytics& _analytics;
    std::unique_ptr<IStorage<BeginnerBonusRecord>> _record;
    mutable std::shared_ptr<const BeginnerBonusConfig> _config;
};
