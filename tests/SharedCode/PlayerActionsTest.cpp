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

    const std::string sent = ToTaggedBinary(binding.CreateAction(held), BinaryForm::SendOverNetwork);
    const Action received = FromTaggedBinary<Action>(sent, BinaryForm::SendOverNetwork);

    EXPECT_EQ(received->Execute(player, false), ActionResult::Success);
    EXPECT_NE(*binding.GetData(player), *held) << "only asked, not done";
    EXPECT_EQ(received->Execute(player, true), ActionResult::Success);
    EXPECT_EQ(*binding.GetData(player), *held);
}
