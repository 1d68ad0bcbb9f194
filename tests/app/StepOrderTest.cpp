/*
 * Pins down the order in which the steps after a win are registered, by comparing class names. The
 * steps of the game come from its main container. Those of the home screen exist only in the
 * container of that screen, so it is opened once per variant and read as soon as it is built.
 * Whoever adds, removes or moves a step must change these lists too.
 */
#include "app/level-end/GameEndSteps.h"
#include "core-play/BoardRun.h"
#include "engine/core/TypeName.h"
#include "rewards/WinRewards.h"
#include "ui-framework/navigation/ViewFlow.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

// The pointers are of the interface type, but the names are those of the classes behind them, in
// the order of the list.
template <class T>
static std::vector<std::string> NamesOf(const std::vector<T*>& services) {
    std::vector<std::string> names;
    for (const T* service : services) names.push_back(ClassName(*service));
    return names;
}

static std::vector<std::string> StepsOfHome(BoardRun& run, std::string variant) {
    std::vector<std::string> steps;
    // Is called while the container of the screen is put together. It fills the local list by
    // reference, so the screen must be built before this function returns.
    const auto look = [&](ContainerBuilder& services) {
        services.OnBuilt([&](Resolver& home) { steps = NamesOf(home.Own<IViewFlowStep>()); });
    };
    run.Get<NavigationDispatcher>().Enqueue({.kind = NavigationRequestKind::Screen,
                                             .id = "home",
                                             .variantKey = std::move(variant),
                                             .given = look});
    // Gives the request time to open the screen. If it didn't, the list would stay empty and the
    // comparison would fail.
    run.stage.Run(0.1);
    return steps;
}

// Several installers register the steps that follow a win. Their order decides what the player gets when.
TEST(StepOrder, MatchesTheRegistration) {
    BoardRun run;
    Resolver& game = run.Get<Resolver>();
    EXPECT_THAT(NamesOf(game.All<IGameEndProcessStep>()),
                ElementsAre("LevelProgressionEndProcessor", "SagaMapEndProcessor", "LevelEndRewardsProcessor",
                            "BeginnerBonusUnlockEndGameStep"));
    EXPECT_THAT(NamesOf(game.All<IGameEndFlowStep>()),
                ElementsAre("ShowPreEndGameAdStep", "WinScreenStep", "LaunchNextGameStep", "HomeScreenStep"));
    EXPECT_THAT(NamesOf(game.All<IEndScreenRewardModifier>()),
                ElementsAre("CollectEventEndScreenRewardModifier", "CoffeeCupEndScreenRewardModifier"));
    EXPECT_THAT(NamesOf(game.All<IPendingWinRewardModifier>()),
                ElementsAre("CollectEventPendingWinRewardModifier"));
    EXPECT_THAT(StepsOfHome(run, "control"),
                ElementsAre("HomePresenter", "GrantWinRewardsStep", "CollectEventWidgetPresenter",
                            "CollectChestAndSeasonRewardsStep", "PromotePlayButtonStep", "ShowRateUsStep",
                            "ShowDailyLoginStep", "ShowBeginnerBonusStep", "ShowCollectEventIntroStep"));
    // Differs from "control" by two more steps, ShowWisdomProgressStep before the rewards and
    // SagaMapPresenter after the chests. The others keep their order.
    EXPECT_THAT(StepsOfHome(run, "saga"),
                ElementsAre("HomePresenter", "ShowWisdomProgressStep", "GrantWinRewardsStep",
                            "CollectEventWidgetPresenter", "CollectChestAndSeasonRewardsStep",
                            "SagaMapPresenter", "PromotePlayButtonStep", "ShowRateUsStep",
                            "ShowDailyLoginStep", "ShowBeginnerBonusStep", "ShowCollectEventIntroStep"));
}
