/*
 * Grants a bundle by finding it in the player's configuration and consuming each of its rewards,
 * `count` times over.
 */
#include "SharedCode/Configs/EconomyConfig.h"

#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/PlayerModel.h"

void RewardBundle::Consume(PlayerModel& player, std::string_view source) const {
    // A count of zero or less grants nothing. At throws if the configuration has no such bundle.
    for (int i = 0; i < count; ++i)
        if (const auto& rewards = player.gameConfig->bundleConfig.At(bundle).rewards)
            for (const auto& reward : *rewards) reward->Consume(player, source);
}
