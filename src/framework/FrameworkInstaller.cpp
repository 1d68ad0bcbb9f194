/*
 * Fills a container builder with the framework's default services and leaves alone what is already
 * registered, so a caller replaces a service by registering its own first. Each step asks the
 * builder for the type that consumers request and adds the default only if there is none. A
 * callback that runs once the container is built then creates the session statistics.
 */
#include "framework/FrameworkInstaller.h"

#include "engine/container/Container.h"
#include "framework/app/ApplicationLifecycle.h"
#include "framework/app/StatsService.h"
#include "framework/config/ConversionDataListenerController.h"
#include "framework/config/RemoteConfigProvider.h"
#include "framework/haptics/DeviceHaptics.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "framework/haptics/HapticsSettings.h"
#include "framework/storage/StorageFactory.h"
#include "framework/time/ITimeProvider.h"

template <class T, class... Values>
static void AddUnlessThere(ContainerBuilder& builder, Values&&... values) {
    if (!builder.Has<T>()) builder.Add<T>(std::forward<Values>(values)...);
}

void RegisterFramework(ContainerBuilder& builder, std::filesystem::path dataFolder,
                       ReadResource readResource) {
    AddUnlessThere<StorageFactory>(builder, std::move(dataFolder));
    AddUnlessThere<ConfigProviderFactory>(builder, std::move(readResource));
    // Checks for the interface, not for SystemTimeProvider: with the concrete type, another
    // ITimeProvider from the caller would go unnoticed and a second one would be added.
    if (!builder.Has<ITimeProvider>()) builder.Add<SystemTimeProvider>().As<ITimeProvider>();
    AddUnlessThere<ApplicationLifecycle>(builder);
    AddUnlessThere<StatsService>(builder);
    AddUnlessThere<RemoteConfigService>(builder);
    AddUnlessThere<ConversionDataListenerController>(builder);
    AddUnlessThere<RemoteConfigProviderFactory>(builder);
    if (!builder.Has<IHapticsService>()) builder.Add<DeviceHaptics>().As<IHapticsService>();
    AddUnlessThere<HapticsSettings>(builder);
    AddUnlessThere<HapticsEffectPlayer>(builder);

    // Created eagerly, so that the session starts with the game and not with the first caller.
    builder.OnBuilt([](Resolver& services) { services.Get<StatsService>(); });
}
