#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "retention/TimedCount.h"

#include <glm/vec2.hpp>

class AdsManager;
class AnalyticsManager;
class DailyMissionsService;
class ILevelProgressionService;
class NavigationTree;
class LiveOpsPackRewardConfigProvider;
class RewardClaimFlow;
class RewardService;

// Daily gifts that are taken in order: some are free, others require an ad.
class DailyRewardService final : public IInitializable, public ITickable, public Kept, public EventListener {
public:
    DailyRewardService(LiveOpsPackRewardConfigProvider& config, AdsManager& ads, AnalyticsManager& analytics,
                       RewardService& rewards, RewardClaimFlow& claims, DailyMissionsService& missions,
                       ILevelProgressionService& levels, NavigationTree& navigation);

    void Initialize() override;
    void Tick() override;

    // The number of gifts taken, which is also the index of the next one.
    TimedCount& Taken() { return _taken; }
    static std::string PlacementOf(int gift) { return "daily_reward_" + std::to_string(gift); }
    // Grants the next gift, after its ad if it has one. The reward flies up from `from`, in screen
    // coordinates.
    Task<> TakeNextAsync(glm::vec2 from);

private:
    void Renew();

    LiveOpsPackRewardConfigProvider& _config;
    AdsManager& _ads;
    AnalyticsManager& _analytics;
    RewardService& _rewards;
    RewardClaimFlow& _claims;
    DailyMissionsService& _missions;
    ILevelProgressionService& _levels;
    NavigationTree& _navigation;
    TimedCount _taken{{.count = "daily_reward_index", .end = "daily_reward_cooldown"}};
};
