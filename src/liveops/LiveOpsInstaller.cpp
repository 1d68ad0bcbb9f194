#include "liveops/LiveOpsInstaller.h"

#include "engine/container/Container.h"
#include "liveops/config/GameConfigEntryProvider.h"
#include "liveops/config/LiveOpsConfigProvider.h"
#include "liveops/config/SharedGameConfigProvider.h"
#include "liveops/config/VantricLocalizationProvider.h"
#include "liveops/economy/EconomyConfigProviders.h"
#include "liveops/economy/InventoryService.h"
#include "liveops/features/CollectEventConfigProvider.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/features/PackRewardConfigProvider.h"
#include "liveops/features/SagaMapConfigProvider.h"
#include "liveops/journeys/JourneyService.h"
#include "liveops/levels/LevelProgressionService.h"
#include "liveops/rewards/RewardService.h"
#include "liveops/session/ExperimentAnalyticsController.h"
#include "liveops/session/LiveOpsInitialize.h"
#include "liveops/session/LiveOpsTimeProvider.h"
#include "liveops/session/SessionListenersService.h"
#include "liveops/session/SyncedValue.h"
#include "liveops/session/UaAttributionController.h"

// The order matters: entry points begin in it, and session listeners are told in it.

template <class Entry>
static void AddEntry(ContainerBuilder& builder, Entry SharedGameConfig::*entry) {
    builder.Add<GameConfigEntryProvider<Entry>>(entry).template As<IConfigProvider<Entry>>();
}

template <class T, class Binding>
static void AddSynced(ContainerBuilder& builder, const char* path, std::shared_ptr<const T> defaultValue) {
    builder.Add<Binding>().template As<IPlayerModelBinding<T>>();
    builder.Add<SyncedValue<T>>(path, std::move(defaultValue))
        .template As<IStorage<std::shared_ptr<const T>>, ISessionStartListener>();
}

static void InstallSession(ContainerBuilder& builder) {
    builder.Add<SharedGameConfigProvider>().As<IConfigProvider<SharedGameConfig>, ISessionStartListener>();
    builder.Add<LiveOpsInitialize>();
    builder.Add<UaAttributionController>();
    builder.Add<InventoryService>().As<IInventoryService>();
    builder.Add<LiveOpsConfigProvider>();
    AddEntry(builder, &SharedGameConfig::general);
    builder.Add<LiveOpsConfigProviderFactory>();
    AddEntry(builder, &SharedGameConfig::coffeeBreakConfig);
    builder.Add<PackRewardConfigProvider>();
    builder.Add<SagaMapConfigProvider>();
    builder.Add<CollectEventConfigProvider>();
    AddEntry(builder, &SharedGameConfig::beginnerBonusConfig);
    builder.Add<LiveOpsTimeProvider>().As<ITimeProvider, ISessionStartListener>();
    builder.Add<ExperimentAnalyticsController>().As<ISessionStartListener>();
    builder.Add<VantricLocalizationProvider>();
    builder.Add<SessionListenersService>();
}

static void InstallFeatures(ContainerBuilder& builder) {
    builder.Add<SessionListenerController>();
    builder.Add<RewardService>();
    builder.Add<CurrencyConfigProvider>();
    builder.Add<PriceConfigProvider>();
    builder.Add<InAppProductConfigProvider>();
    builder.Add<JourneyService>("Journey/journey_data");
    builder.Add<LevelProgressionService>("LevelProgression")
        .As<ILevelProgressionService, ISessionStartListener>();
    builder.Add<FeaturesModel>().As<IFeaturesModel>();
}

void InstallLiveOps(ContainerBuilder& builder) {
    InstallSession(builder);
    AddSynced<UaInfo, UaInfoPlayerModelBinding>(builder, "Sync/ua_info", nullptr);
    AddSynced<InventoryData, InventoryPlayerModelBinding>(builder, "Sync/inventory",
                                                          std::make_shared<const InventoryData>());
    InstallFeatures(builder);
}
