/*
 * Checks two ways in which a player's data changes. An action is made by the inventory binding,
 * sent through the network form and executed on another player. Rewards are consumed through
 * bundles that the player's own configuration resolves.
 */
#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Library.h"
#include "SharedCode/PlayerActions.h"
#include "SharedCode/PlayerModel.h"
#include "framework/records/TaggedBinary.h"

#include <gtest/gtest.h>

// Sends a balance from the device to the backend's copy of the player.
TEST(PlayerActions, UpdateThePlayerOfTheBackend) {
    using Action = std::shared_ptr<const PlayerAction>;
    const InventoryPlayerModelBinding binding;
    const auto held = std::make_shared<const InventoryData>(InventoryData{{{{CurrencyId("coins"), 50}}}});
    PlayerModel player;
    ASSERT_NE(*binding.GetData(player), *held);

    // The action is serialised as a pointer to the base class, so the form has to carry its
    // concrete type for the receiver to restore it.
    const std::string sent = ToTaggedBinary(binding.CreateAction(held), BinaryForm::SendOverNetwork);
    const Action received = FromTaggedBinary<Action>(sent, BinaryForm::SendOverNetwork);

    EXPECT_EQ(received->Execute(player, false), ActionResult::Success);
    EXPECT_NE(*binding.GetData(player), *held) << "only asked, not done";
    // The flag decides whether the action is carried out: the same call with false reported
    // success too, but left the balance alone.
    EXPECT_EQ(received->Execute(player, true), ActionResult::Success);
    EXPECT_EQ(*binding.GetData(player), *held);
}

TEST(PlayerRewards, ABundleIsConsumedAsOftenAsItCounts) {
    struct Noted final : PlayerReward {
        Noted(std::string name, std::string& consumed) : name(std::move(name)), consumed(consumed) {}
        void Consume(PlayerModel&, std::string_view source) const override {
            consumed += fmt::format("{} for {}, ", name, source);
        }
        std::string name;
        std::string& consumed;
    };
    std::string consumed;
    const PlayerRewards contents = {std::make_shared<Noted>("first", consumed),
                                    std::make_shared<Noted>("second", consumed)};
    SharedGameConfig config;
    config.bundleConfig = Library<BundleConfigInfo>(
        {{.id = BundleId("box"), .rewards = contents},
         {.id = BundleId("crate"),
          .rewards = PlayerRewards{std::make_shared<RewardBundle>(BundleId("box"), 2)}}});
    PlayerModel player;
    player.gameConfig = std::make_shared<const SharedGameConfig>(config);
    // A count of 0 must consume nothing, so "nothing" may not appear in the text below. One crate
    // holds two boxes, which makes two rounds of first and second, each with the source given to
    // the outermost bundle.
    RewardBundle(BundleId("crate"), 0).Consume(player, "nothing");
    RewardBundle(BundleId("crate"), 1).Consume(player, "a win");
    EXPECT_EQ(consumed, "first for a win, second for a win, first for a win, second for a win, ");
}
