/*
 * Starts the game's services with values from a file and checks that the coffee break first uses
 * the settings it ships with, then the loaded ones. Objects made before the values arrive must
 * follow the change without being made again.
 */
#include "engine/container/Container.h"
#include "engine/core/FrameTest.h"
#include "framework/FrameworkInstaller.h"
#include "framework/TemporaryFolder.h"
#include "framework/config/RemoteConfigProvider.h"
#include "outside/OutsideInstaller.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "shelf/config/CoffeeBreakSystemFactory.h"
#include "shelf/config/RemoteCoffeeBreakSettings.h"

#include <gtest/gtest.h>

using ShelfSettings = FrameTest;

TEST_F(ShelfSettings, TheGameShipsWithSettingsAndGetsOthersLater) {
    const TemporaryFolder folder;
    // Written before the services are built, which get its path. The folder is declared before
    // them and so is removed after them.
    folder.Write("values.json",
                 R"({"coffee_break_config": {"max_coffees": 4}, "coffee_break_enabled": false})");
    const auto game = Scope::Build("game", nullptr, [&](ContainerBuilder& builder) {
        RegisterOutside(builder, folder.Path(), folder.Path() / "values.json",
                        folder.Path() / "GameConfig.bin");
        RegisterFramework(builder, folder.Path(), [](std::string_view) { return std::nullopt; });
    });
    RemoteCoffeeBreakSettings coffee(game->Get<RemoteConfigProviderFactory>(), {.maxCoffees = 7});
    // No frame has run yet, so the defaults passed above apply, not the 4 and false of the file.
    EXPECT_TRUE(coffee.GetConfig()->isEnabled);
    EXPECT_EQ(coffee.GetConfig()->maxCoffees, 7);

    CoffeeBreakService& withoutRewards = CoffeeBreakSystemFactory::Create(*game, {.rewardedRewardId = "cup"});
    const auto interstitials = CoffeeBreakSystemFactory::InterstitialRestriction(withoutRewards);
    EXPECT_EQ(withoutRewards.CanEarn(CoffeeSource::Rewarded).Error(), EarnFailure::RewardUnavailable);
    EXPECT_TRUE(interstitials->CanShow("end_game"));
    // The coffees granted here start a break, which holds back interstitials.
    withoutRewards.Grant(10);
    EXPECT_FALSE(interstitials->CanShow("end_game"));
    // Within these frames the values of the file arrive. They end the restriction, though the
    // coffees were granted before.
    PlayFrames(4);
    EXPECT_TRUE(interstitials->CanShow("end_game")) << "the feature was switched off";
    EXPECT_FALSE(coffee.GetConfig()->isEnabled);
    EXPECT_EQ(coffee.GetConfig()->maxCoffees, 4);
}
