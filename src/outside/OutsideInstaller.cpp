#include "outside/OutsideInstaller.h"

#include "engine/container/Container.h"
#include "outside/analytics/AnalyticsFile.h"
#include "outside/attribution/AttributionCallbacks.h"
#include "outside/remote-config/LocalRemoteConfig.h"

void InstallOutside(ContainerBuilder& builder, const std::filesystem::path& dataFolder,
                    std::filesystem::path remoteValues) {
    builder.Add<AnalyticsFile>(dataFolder / "Analytics/events.jsonl").As<IAnalytics>();
    builder.Add<AttributionCallbacks>().As<IConversionDataEvents>();
    builder.Add<LocalRemoteConfig>(std::move(remoteValues)).As<IRemoteConfigClient>();
}
