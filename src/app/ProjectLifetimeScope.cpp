/*
 * Fills the container with the services that aren't tied to one scene. The outside services and
 * the framework are registered first, then come the game's own features, with ads and analytics
 * towards the end. Installer functions add whole groups, while the other lines add one type each.
 * As the order also decides who starts first, a new service belongs behind those whose start it
 * relies on.
 */
#include "app/ProjectLifetimeScope.h"

#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "ads-analytics/ads/AdsService.h"
#include "ads-analytics/ads/GameConfigAdRestrictions.h"
#include "ads-analytics/ads/TestAdViews.h"
#include "app/DeviceReports.h"
#include "app/HapticsWarmup.h"
#include "app/LogService.h"
#include "app/deep-links/DeeplinkController.h"
#include "app/ticks/EverySecondTickableController.h"
#include "app/ticks/TimerDispatcher.h"
#include "engine/container/Container.h"
#include "engine/device/Device.h"
#include "engine/device/Resources.h"
#include "events/collect/CollectEventModel.h"
#include "events/missions/DailyMissionsService.h"
#include "events/saga/SagaMapProgressState.h"
#include "events/season/CollectionFeatureToggles.h"
#include "framework/FrameworkInstaller.h"
#include "liveops/LiveOpsInstaller.h"
#include "outside/OutsideInstaller.h"
#include "retention/bonus/BeginnerBonusService.h"
#include "retention/calendar/DailyLoginNotificationState.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "retention/coffee/CoffeeCups.h"
#include "retention/rating/RateUsModel.h"
#include "rewards/RewardsInstaller.h"
#include "screens/home/WisdomService.h"
#include "sound/SoundInstaller.h"
#include "ui-framework/navigation/NavigationInspector.h"

void ProjectLifetimeScope(ContainerBuilder& builder) {
    const auto& dataFolder = Device::Get().DataFolder();
    // The two configuration files are located differently: the remote one through the resource
    // lookup, the game's own by a path below the program folder.
    RegisterOutside(builder, dataFolder, Resources::PathOf("remote-config.json"),
                    Resources::ProgramFolder() / "content/GameConfig.bin");
    // The framework gets the function itself, so it can read a text whenever it needs one.
    RegisterFramework(builder, dataFolder, &Resources::ReadText);
    builder.Add<DeviceReports>();

    builder.Add<HapticsWarmup>();
    builder.Add<TimerDispatcher>();
    builder.Add<DeeplinkController>();
    RegisterLiveOpsService(builder);
    builder.Add<CollectionFeatureToggles>();
    builder.Add<SagaMapProgressState>();
    builder.Add<DailyLoginConfigSource>(GameDailyLogin());
    builder.Add<DailyLoginService>();
    builder.Add<DailyLoginNotificationState>().As<INotificationFeatureState>();
    builder.Add<NavigationInspector>();
    RegisterEconomy(builder);
    builder.Add<EverySecondTickableController>().As<IEverySecondTickable>();
    RegisterSound(builder);
    builder.Add<LogService>();
    // Users ask for a provider of CoffeeBreakSettings, so another source of these settings can be
    // put here without changing them.
    builder.Add<GameCoffeeBreakSettings>().As<IConfigProvider<CoffeeBreakSettings>>();
    builder.Add<CoffeeBreakService>();
    RegisterAdRestrictions(builder);
    // This follows RegisterAdRestrictions, so it stands behind any restrictions that are added
    // there.
    builder.Add<CoffeeBreakAdsRestriction>().As<IAdsRestriction>();
    builder.Add<CoffeeCupRewardBridge>();
    builder.Add<AnalyticsManager>();
    builder.Add<AdsService>();
    builder.Add<TestAdViews>();
    builder.Add<AdsManager>();
    builder.Add<WisdomService>();
    builder.Add<DailyMissionsService>(GameDailyMissions());
    builder.Add<BeginnerBonusService>();
    builder.Add<RateUsModel>();
    builder.Add<CollectEventModel>();
}
