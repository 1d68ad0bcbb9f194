#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/scene/Scene.h"
#include "liveops/session/LiveOpsInitialize.h"

class IAnalytics;
class NotificationService;
class SharedGameConfigProvider;
class StatsService;

// Loads the next scene once the game configuration is available and the player has answered the notification
// request. In the first session it also waits a few seconds for the backend.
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
