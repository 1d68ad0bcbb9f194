#pragma once

enum class HapticType { Subtle, Normal, Strong };

// What makes the device shake.
class IHapticsService {
public:
    virtual ~IHapticsService() = default;

    virtual bool IsAvailable() = 0;
    // One pulse; nothing when the device cannot.
    virtual void Play(HapticType type) = 0;
};
