/*
 * Fills the container with the analytics, attribution, crash, ad, remote configuration, backend,
 * notification and review services. Where As names an interface, the rest of the game can depend
 * on that and not on the local class. Analytics and crash reports go below the data folder, while
 * the two other paths are inputs.
 */
#include "outside/OutsideInstaller.h"

#include "engine/container/Container.h"
#include "outside/ads/TestAdNetwork.h"
#include "outside/analytics/MultipleAnalyticsService.h"
#include "outside/attribution/AttributionService.h"
#include "outside/crashes/CrashReporter.h"
#include "outside/liveops/LocalBackend.h"
#include "outside/liveops/VantricClient.h"
#include "outside/notifications/AndroidAdapter.h"
#include "outside/notifications/PushMessages.h"
#include "outside/remote-config/LocalRemoteConfig.h"
#include "outside/review/LoggingReviewAdapter.h"

void RegisterOutside(ContainerBuilder& builder, const std::filesystem::path& dataFolder,
                     std::filesystem::path remoteValues, std::filesystem::path gameConfig) {
    builder.Add<MultipleAnalyticsService>(dataFolder / "Analytics").As<IAnalytics>();
    builder.Add<AttributionService>().As<IConversionDataEvents>();
    builder.Add<CrashReporter>(dataFolder / "Analytics/crashes.jsonl");
    builder.Add<TestAdNetwork>();
    builder.Add<LocalRemoteConfig>(std::move(remoteValues)).As<IRemoteConfigClient>();
    // Passes the path without moving it, because VantricClient needs it too. The next line does
    // move it, so these two have to keep their order.
    builder.Add<LocalBackend>(gameConfig).As<IBackendLine>();
    builder.Add<VantricClient>(BrindlemoorGlobalOptions(), std::move(gameConfig));
    builder.Add<AndroidAdapter>().As<INotificationPlatformAdapter>();
    builder.Add<PushMessages>();
    builder.Add<LoggingReviewAdapter>();
}
