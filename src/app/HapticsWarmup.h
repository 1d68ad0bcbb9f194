#pragma once

#include "engine/container/EntryPoints.h"
#include "framework/haptics/HapticsEffectPlayer.h"

#include <limits>

// Wakes the device's vibrator when the game starts, so that the first real effect doesn't come late.
class HapticsWarmup final : public IStartable {
public:
    explicit HapticsWarmup(HapticsEffectPlayer& player) : _player(player) {}

    void Start() override {
        _player.Play({.id = "warmup", .priority = std::numeric_limits<int>::min(), .track = "-"});
    }

private:
    HapticsEffectPlayer& _player;
};
