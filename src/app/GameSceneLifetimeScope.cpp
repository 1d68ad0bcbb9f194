/*
 * Fills the container of the game scene. The controller and the spawner come from the scene as
 * finished objects, while other services are registered as types or through installer functions.
 * Classes registered under a shared interface form lists, such as lobby features, level start
 * cards, reward modifiers and end-of-level steps. Moving a line within such a group changes the
 * order of its list.
 */
#include "app/GameSceneLifetimeScope.h"

#include "app/deep-links/CustomLevelDeepLinkHandler.h"
#include "app/level-end/BeginnerBonusUnlockEndGameStep.h"
#include "app/level-end/GameEndFlowController.h"
#include "app/level-end/LaunchNextGameStep.h"
#include "app/level-end/LevelEndRewardsProcessor.h"
#include "app/level-end/LevelProgressionEndProcessor.h"
#include "app/level-end/SagaMapEndProcessor.h"
#include "app/level-end/ShowPreEndGameAdStep.h"
#include "app/level-end/WinScreenStep.h"
#include "app/level-start/BoardFeatures.h"
#include "app/themes/VisualThemeDeepLinkHandler.h"
#include "app/views/GameViews.h"
#include "app/views/LiveOpsVariantKeyProvider.h"
#include "app/views/ViewForesight.h"
#include "board-views/BoardViewInstaller.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterUseTutorialController.h"
#include "boosters/BoosterViews.h"
#include "core-play/board/BoardInput.h"
#include "core-play/drag/PieceInputController.h"
#include "core-play/level/GameController.h"
#include "core-play/level/GameplayConfigService.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/LevelCodec.h"
#include "engine/container/Container.h"
#include "events/collect/CollectEventLevelSession.h"
#include "events/missions/DailyMissionsTracker.h"
#include "events/missions/DailyMissionsViews.h"
#include "events/season/SeasonService.h"
#include "framework/app/ServiceQueueManager.h"
#include "framework/config/RemoteConfigProvider.h"
#include "retention/bonus/BeginnerBonusViews.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "retention/coffee/CoffeeBreakViews.h"
#include "retention/coffee/CoffeeCups.h"
#include "retention/pack/DailyRewardService.h"
#include "retention/pack/DailyRewardViews.h"
#include "retention/wheel/LuckyWheelService.h"
#include "retention/wheel/LuckyWheelViews.h"
#include "rewards/CoinBalanceReport.h"
#include "rewards/LegacyInventoryTransfer.h"
#include "rewards/RewardsInstaller.h"
#include "screens/GameScreens.h"
#include "screens/tutorials/FeatureTutorials.h"
#include "screens/tutorials/HardLevelCard.h"
#include "ui-framework/navigation/Navigation.h"

void GameSceneLifetimeScope(ContainerBuilder& builder, GameController& gameController,
                            LevelSpawner& levelSpawner, SceneObject& views) {
    builder.Add<ServiceQueueManager>();
    builder.Add<BoardFeatures>();
    builder.Add<LegacyInventoryTransfer>();
    // These four share the interface for initialisable services, so PendingWinRewards comes first
    // among them and SeasonService last.
    builder.Add<PendingWinRewards>().As<IInitializableService>();
    builder.Add<CoinBalanceReport>().As<IInitializableService>();
    builder.Add<GameplayConfigService>().As<IInitializableService>();
    builder.Add<SeasonService>(GameSeasons()).As<IInitializableService>();

    builder.Add<LevelCodecLevelDataDecoder>().As<ILevelDataDecoder>();
    // A function makes this one, since the configuration comes from a factory that must be
    // resolved first. The text is the key under which it is requested.
    builder.AddMade([](Resolver& from) {
        return from.Get<RemoteConfigProviderFactory>().Create<PieceInputConfig>("piece_input_config");
    });
    RegisterBoardView(builder);
    builder.Add<BoardInput>();
    builder.Add<LiveOpsVariantKeyProvider>().As<IVariantKeyProvider>();
    // The views object becomes the parent of the navigation layers and is also handed to the
    // rewards.
    RegisterNavigation(builder, GameViews(), {.layerRoot = views});
    RegisterRewards(builder, views);
    builder.Add<HomeScreenEntryState>();
    builder.Add<ViewForesight>();
    builder.Add<GameScreens>();
    builder.Add<WeeklyLoginModule>().As<ILobbyFeature>();
    builder.Add<BoosterManager>();
    // The level start cards registered here are listed in this order: booster unlocks, the booster
    // tutorial, the hard level card, then feature tutorials.
    builder.Add<BoosterUnlockCards>().As<ILevelStartCard>();
    builder.Add<BoosterUseTutorialController>().As<ILevelStartCard>();
    builder.Add<HardLevelCard>().As<ILevelStartCard>();
    builder.Add<FeatureTutorialManager>().As<ILevelStartCard>();
    builder.Add<DailyMissionsTracker>();
    builder.Add<DailyMissionsLobbyFeature>().As<ILobbyFeature>();
    builder.Add<BeginnerBonusLobbyFeature>().As<ILobbyFeature>();
    builder.Add<LuckyWheelService>(GameLuckyWheel());
    builder.Add<LuckyWheelLobbyFeature>().As<ILobbyFeature>();
    builder.Add<DailyRewardService>();
    builder.Add<DailyRewardLobbyFeature>().As<ILobbyFeature>();
    builder.Add<CoffeeBreakLobbyFeature>().As<ILobbyFeature>();
    builder.Add<CollectEventLevelSession>();
    builder.Add<CollectEventEndScreenRewardModifier>().As<IEndScreenRewardModifier>();
    builder.Add<CollectEventPendingWinRewardModifier>().As<IPendingWinRewardModifier>();
    // The scene has already made these two, so they are added as objects. Registering their types
    // would ask the container for new ones.
    builder.AddExisting(gameController);
    builder.AddExisting(levelSpawner);

    // Steps after a won level, in the order in which they run.
    builder.Add<LevelProgressionEndProcessor>().As<IGameEndProcessStep>();
    builder.Add<SagaMapRoadBuilder>();
    builder.Add<SagaMapEndProcessor>().As<IGameEndProcessStep>();
    // This isn't a step, so its place doesn't affect the order of the steps around it. It joins
    // the end screen modifiers, behind the one for the collect event.
    builder.Add<CoffeeCupEndScreenRewardModifier>().As<IEndScreenRewardModifier>();
    builder.Add<LevelEndRewardsProcessor>().As<IGameEndProcessStep>();
    // Two interfaces put this class into two lists: it is initialised along with the services, and
    // it runs as a step behind the level end rewards.
    builder.Add<BeginnerBonusUnlockEndGameStep>().As<IGameEndProcessStep, IInitializableService>();
    // From here on the steps belong to a second list, that of IGameEndFlowStep. In it the ad comes
    // before the win screen, and launching the next game before the home screen.
    builder.Add<ShowPreEndGameAdStep>().As<IGameEndFlowStep>();
    builder.Add<WinScreenStep>().As<IGameEndFlowStep>();
    builder.Add<LaunchNextGameStep>().As<IGameEndFlowStep>();
    builder.Add<HomeScreenStep>().As<IGameEndFlowStep>();

    builder.Add<LevelStartFlow>();
    builder.Add<VisualThemeDeepLinkHandler>();
    builder.Add<VisualThemeAnalyticsReporter>();
#ifndef NDEBUG
    // This is registered only in builds without NDEBUG, so services of a release build can't
    // depend on it.
    builder.Add<CustomLevelDeepLinkHandler>();
#endif
    builder.Add<GameEndFlowController>();
}
