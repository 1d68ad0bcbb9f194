#pragma once

enum class HapticType { Subtle, Normal, Strong };

// Plays single vibration pulses.
class IHapticsService {
public:
    virtual ~IHapticsService() = default;

    virtual bool IsAvailable() = 0;
    // A no-op if the device can't vibrate.
    virtual void Play(HapticType type) = 0;
};
