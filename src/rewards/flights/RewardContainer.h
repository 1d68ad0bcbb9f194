#pragma once

#include "engine/scene/Component.h"

// The targets of flying rewards on the current screen: the coin counter, the cup, the Play button.
enum class RewardContainerType { Default, Coins, CoffeeCup, CollectEvent, Boosters };

class RewardContainer final : public Component {
public:
    struct Settings {
        RewardContainerType type = RewardContainerType::Default;
    };
    explicit RewardContainer(Settings settings) : type(settings.type) {}

    const RewardContainerType type;
};
