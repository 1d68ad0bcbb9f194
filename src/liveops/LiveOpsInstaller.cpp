/*
 * Fills the container in three steps: the session with its configuration and time, then the values
 * synced with the player model, then the features built on them. Arguments given to Add() supply
 * constructor parameters such as the configuration entry, and As() names the interfaces under
 * which a service is offered. A new session listener belongs after those whose results it uses.
 */
#include "liveops/LiveOpsInstaller.h"

#include "engine/container/Container.h"
#include "liveops/config/GameConfigEntryProvider.h"
#include "liveops/config/LiveOpsConfigProvider.h"
#include "liveops/config/SharedGameConfigProvider.h"
#include "liveops/config/Texts.h"
#include "liveops/config/VantricLocalizationProvider.h"
#include "liveops/economy/EconomyConfigProviders.h"
#include "liveops/economy/InventoryService.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/features/LiveOpsCollectEventConfigProvider.h"
#include "liveops/features/LiveOpsPackRewardConfigProvider.h"
#include "liveops/features/LiveOpsSagaMapConfigProvider.h"
#include "liveops/journeys/JourneyService.h"
#include "liveops/levels/LevelProgressionAnalyticsController.h"
#include "liveops/levels/LevelProgressionService.h"
#include "liveops/notifications/NotificationService.h"
#include "liveops/rewards/RewardService.h"
#include "liveops/session/DebugTimeProvider.h"
#include "liveops/session/ExperimentAnalyticsController.h"
#include "liveops/session/LiveOpsInitialize.h"
#include "liveops/session/LiveOpsTimeProvider.h"
#include "liveops/session/SessionListenersService.h"
#include "liveops/session/SyncedValue.h"
#include "liveops/session/UaAttributionController.h"

// The order matters: entry points start and session listeners are notified in order of registration.

static void RegisterSession(ContainerBuilder& builder) {
    // The first session listener registered here, so it has stored the session's configuration
    // before the later ones are notified. It is also the source for the GameConfigEntryProvider
    // registrations below.
    builder.Add<SharedGameConfigProvider>().As<IConfigProvider<SharedGameConfig>, ISessionStartListener>();
    builder.Add<LiveOpsInitialize>();
    builder.Add<UaAttributionController>();
    builder.Add<InventoryService>().As<IInventoryService>();
    builder.Add<LiveOpsConfigProvider>();
    // The pointer to member selects the entry. This is the IConfigProvider<GeneralConfig> that
    // LiveOpsConfigProvider takes in its constructor.
    builder.Add<GameConfigEntryProvider<GeneralConfig>>(&SharedGameConfig::general)
        .As<IConfigProvider<GeneralConfig>>();
    builder.Add<LiveOpsConfigProviderFactory>();
    builder.Add<GameConfigEntryProvider<CoffeeBreakConfig>>(&SharedGameConfig::coffeeBreakConfig)
        .As<IConfigProvider<CoffeeBreakConfig>>();
    builder.Add<LiveOpsPackRewardConfigProvider>();
    builder.Add<LiveOpsSagaMapConfigProvider>();
    builder.Add<LiveOpsCollectEventConfigProvider>();
    builder.Add<GameConfigEntryProvider<BeginnerBonusConfig>>(&SharedGameConfig::beginnerBonusConfig)
        .As<IConfigProvider<BeginnerBonusConfig>>();
    builder.Add<LiveOpsTimeProvider>().As<ITimeProvider, ISessionStartListener>();
#ifndef NDEBUG
    // Builds without NDEBUG have two implementations of ITimeProvider, this one registered second.
    // It serves ITimeProviderDebug as well.
    builder.Add<DebugTimeProvider>().As<ITimeProvider, ITimeProviderDebug>();
#else
    // Keeps ITimeProviderDebug available in builds with NDEBUG, so that services which take it can
    // still be constructed.
    builder.Add<NoOpTimeProviderDebug>().As<ITimeProviderDebug>();
#endif
    builder.Add<ExperimentAnalyticsController>().As<ISessionStartListener>();
    builder.Add<VantricLocalizationProvider>();
    // Takes SharedGameConfigProvider and VantricLocalizationProvider by their own types, so both
    // must be obtainable as such and not just through interfaces.
    builder.Add<Texts>().As<ITexts>();
    builder.Add<SessionListenersService>();
}

static void RegisterSyncedValues(ContainerBuilder& builder) {
    // A synced type has two registrations: the binding to the player model, and the SyncedValue
    // that is offered as its storage.
    builder.Add<UaInfoPlayerModelBinding>().As<IPlayerModelBinding<UaInfo>>();
    builder.Add<SyncedValue<UaInfo>>("Sync/ua_info", nullptr)
        .As<IStorage<std::shared_ptr<const UaInfo>>, ISessionStartListener>();
    builder.Add<InventoryPlayerModelBinding>().As<IPlayerModelBinding<InventoryData>>();
    // Starts from an empty record, whereas UaInfo above is given null.
    builder.Add<SyncedValue<InventoryData>>("Sync/inventory", std::make_shared<const InventoryData>())
        .As<IStorage<std::shared_ptr<const InventoryData>>, ISessionStartListener>();
}

static void RegisterFeatures(ContainerBuilder& builder) {
    builder.Add<SessionListenerController>();
    builder.Add<LevelProgressionAnalyticsController>("LevelProgression/attempt_state");
    builder.Add<RewardService>();
    builder.Add<CurrencyConfigProvider>();
    builder.Add<PriceConfigProvider>();
    builder.Add<InAppProductConfigProvider>();
    builder.Add<NotificationMessageResolver>();
    builder.Add<NotificationDeliveryTracker>();
    builder.Add<NotificationService>();
    builder.Add<JourneyService>("Journey/journey_data");
    // Notified of a session after the configuration, the time provider and both synced values, as
    // they are registered earlier.
    builder.Add<LevelProgressionService>("LevelProgression")
        .As<ILevelProgressionService, ILevelProgressionServiceDebug, ISessionStartListener>();
    builder.Add<FeaturesModel>().As<IFeaturesModel>();
}

void RegisterLiveOpsService(ContainerBuilder& builder) {
    // The session comes first, because its listeners have to precede those of the two other
    // groups.
    RegisterSession(builder);
    RegisterSyncedValues(builder);
    RegisterFeatures(builder);
}
