/*
 * Maps each pulse strength to one vibration call, with both arguments rising from Subtle to
 * Strong; Play doesn't ask whether the device can vibrate, so callers that need to know use
 * IsAvailable.
 */
#pragma once

#include "engine/device/Device.h"
#include "framework/haptics/IHapticsService.h"

// Uses the device's vibration motor.
class DeviceHaptics final : public IHapticsService {
public:
    bool IsAvailable() override { return Device::Get().CanVibrate(); }
    void Play(HapticType type) override {
        switch (type) {
            case HapticType::Subtle:
                return Device::Get().Vibrate(0.3f, 0.01f);
            case HapticType::Normal:
                return Device::Get().Vibrate(0.6f, 0.02f);
            case HapticType::Strong:
                return Device::Get().Vibrate(1, 0.03f);
        }
    }
};
