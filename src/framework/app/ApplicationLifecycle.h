#pragma once

#include "engine/core/Event.h"

// Tells when the player leaves the game and comes back. A return is often told twice.
class ApplicationLifecycle {
public:
    Event<> OnApplicationPaused;
    Event<> OnApplicationResumed;

    // What the system reports.
    void SetPaused(bool isPaused) { isPaused ? OnApplicationPaused() : OnApplicationResumed(); }
    void SetFocus(bool hasFocus) {
        if (hasFocus) OnApplicationResumed();
    }
};
