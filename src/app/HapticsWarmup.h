#pragma once

#include "engine/container/EntryPoints.h"
#include "framework/haptics/HapticsEffectPlayer.h"

#include <limits>

// Plays an empty effect at game start, so that the first real one isn't delayed.
class HapticsWarmup final : public IStartable {
public:
    explicit HapticsWarmup(HapticsEffectPlayer& player) : _player(player) {}

    void Start() override {
        _player.Play({.id = "warmup", .priority = std::numeric_limits<int>::min(), .track = "-"});
    }

private:
    HapticsEffectPlayer& _player;
};
