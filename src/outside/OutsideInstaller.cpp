#include "outside/OutsideInstaller.h"

#include "engine/container/Container.h"
#include "outside/analytics/AnalyticsFile.h"
#include "outside/attribution/AttributionCallbacks.h"
#include "outside/liveops/LocalBackend.h"
#include "outside/liveops/VantricClient.h"
#include "outside/remote-config/LocalRemoteConfig.h"

void InstallOutside(ContainerBuilder& builder, const std::filesystem::path& dataFolder,
                    std::filesystem::path remoteValues, std::filesystem::path gameConfig) {
    builder.Add<AnalyticsFile>(dataFolder / "Analytics/events.jsonl").As<IAnalytics>();
    builder.Add<AttributionCallbacks>().As<IConversionDataEvents>();
    builder.Add<LocalRemoteConfig>(std::move(remoteValues)).As<IRemoteConfigClient>();
    builder.Add<LocalBackend>(gameConfig).As<IBackendLine>();
    builder.Add<VantricClient>(GlobalOptions(), std::move(gameConfig));
}
