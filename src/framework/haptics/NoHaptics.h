#pragma once

#include "framework/haptics/IHapticsService.h"

// For devices that cannot shake.
class NoHaptics final : public IHapticsService {
public:
    bool IsAvailable() override { return false; }
    void Play(HapticType) override {}
};
