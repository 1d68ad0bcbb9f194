#pragma once

#include "framework/haptics/IHapticsService.h"

// For parts of the game that must not vibrate.
class NullHapticService final : public IHapticsService {
public:
    bool IsAvailable() override { return false; }
    void Play(HapticType) override {}
};
