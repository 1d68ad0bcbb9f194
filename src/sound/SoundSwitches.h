#pragma once

#include "engine/core/Event.h"

// The player's switch for sound effects. A fresh game has them on.
class SoundService {
public:
    virtual ~SoundService() = default;

    virtual bool IsEnabled() const;
    void SetEnabled(bool isEnabled);
};

// The player's switch for music. A fresh game has it off.
class MusicService {
public:
    Event<bool> OnEnabledChanged;

    bool IsEnabled() const;
    void SetEnabled(bool isEnabled);
};
