#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/scene/Scene.h"
#include "liveops/session/LiveOpsInitialize.h"

class IAnalytics;
class NotificationService;
class SharedGameConfigProvider;
class StatsService;

// Holds the next scene back until the game configuration is there and the player has said whether he wants
// notifications, and in the first run after an install for a moment until the backend has answered.
class AppLoadingSceneController final : public IAsyncStartable, public Kept {
public:
    static constexpr double LongestConnectionSeconds = 4;

    AppLoadingSceneController(Scene nextScene, StatsService& stats, SharedGameConfigProvider& gameConfig,
                              LiveOpsInitialize& liveOps, NotificationService& notifications,
                              IAnalytics& analytics);

    Task<> StartAsync(CancellationToken token) override;

private:
    Task<> ConnectAfterInstall(CancellationToken token);
    void LogInstall(const LiveOpsInitialize::FirstOutcome& outcome, bool isTimeout);

    Scene _nextScene;
    StatsService& _stats;
    SharedGameConfigProvider& _gameConfig;
    LiveOpsInitialize& _liveOps;
    NotificationService& _notifications;
    IAnalytics& _analytics;
};
