#pragma once

#include "engine/scene/Component.h"

// Where rewards of a kind fly to on the screen that stands: the counter of coins, the cup, the Play button.
enum class RewardContainerType { Default, Coins, CoffeeCup, CollectEvent, Boosters };

class RewardContainer final : public Component {
public:
    struct Settings {
        RewardContainerType type = RewardContainerType::Default;
    };
    explicit RewardContainer(Settings settings) : type(settings.type) {}

    const RewardContainerType type;
};
