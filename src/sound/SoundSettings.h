#pragma once

#include "engine/core/Event.h"

// The player's setting for sound effects, on by default.
class SoundService {
public:
    virtual ~SoundService() = default;

    virtual bool IsEnabled() const;
    void SetEnabled(bool isEnabled);
};

// The player's setting for music, off by default.
class MusicService {
public:
    Event<bool> OnEnabledChanged;

    bool IsEnabled() const;
    void SetEnabled(bool isEnabled);
};
