#pragma once

#include "engine/core/Event.h"

// Reports when the game goes to the background and comes back. Resuming often raises its event twice, because
// the pause state and the focus both report it.
class ApplicationLifecycle {
public:
    Event<> OnApplicationPaused;
    Event<> OnApplicationResumed;

    // Called with the state that the system reports.
    void SetPaused(bool isPaused) { isPaused ? OnApplicationPaused() : OnApplicationResumed(); }
    void SetFocus(bool hasFocus) {
        if (hasFocus) OnApplicationResumed();
    }
};
