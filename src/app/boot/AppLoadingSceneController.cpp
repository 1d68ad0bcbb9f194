/*
 * Holds back the next scene until the game may begin. It waits for the game configuration, then
 * for the notification request, and in session 1 also for the first connection result; each wait
 * starts only when the one before is over. That result is merely logged, so a failed or late
 * connection doesn't keep the scene from loading.
 */
#include "app/boot/AppLoadingSceneController.h"

#include "engine/core/Clock.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/app/StatsService.h"
#include "liveops/config/SharedGameConfigProvider.h"
#include "liveops/notifications/NotificationService.h"

constexpr int NoAnswer = -1;

AppLoadingSceneController::AppLoadingSceneController(Scene nextScene, StatsService& stats,
                                                     SharedGameConfigProvider& gameConfig,
                                                     LiveOpsInitialize& liveOps,
                                                     NotificationService& notifications,
                                                     IAnalytics& analytics)
    : _nextScene(std::move(nextScene)),
      _stats(stats),
      _gameConfig(gameConfig),
      _liveOps(liveOps),
      _notifications(notifications),
      _analytics(analytics) {}

Task<> AppLoadingSceneController::StartAsync(CancellationToken token) {
    co_await _gameConfig.GetLoadConfigTask().Wait(token);
    co_await _notifications.RequestPermissionAsync();
    if (_stats.SessionNumber() == 1) co_await ConnectAfterInstall(token);
    Scenes::Get().Load(_nextScene);
}

// After a timeout, the connection attempt continues in the background.
Task<> AppLoadingSceneController::ConnectAfterInstall(CancellationToken token) {
    const auto outcome = _liveOps.GetFirstOutcome();
    // The deadline counts from here, so time spent on the notification request isn't part of the 4
    // seconds.
    const double end = Clock::Get().RealTime() + LongestConnectionSeconds;
    co_await Until([&] { return outcome.IsOver() || Clock::Get().RealTime() >= end; }, token);
    // The wait ends for either reason, so this is tested again. An answer in the same frame as the
    // deadline still counts as an answer.
    if (outcome.IsOver())
        LogInstall(co_await outcome, false);
    else
        LogInstall(LiveOpsInitialize::FirstOutcome::Failure({.technicalErrorCode = NoAnswer}), true);
}

void AppLoadingSceneController::LogInstall(const LiveOpsInitialize::FirstOutcome& outcome, bool isTimeout) {
    // A timeout is logged with success false, duration 0, error -1 and timeout true.
    _analytics.LogEvent("lo_install",
                        {{"success", outcome.IsSuccess()},
                         {"duration", outcome ? TotalSeconds(outcome.Value().connectionTime) : 0.0},
                         {"error", outcome ? 0 : outcome.Error().technicalErrorCode},
                         {"timeout", isTimeout}});
}
