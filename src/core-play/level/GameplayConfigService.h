#pragma once

#include "engine/core/Event.h"
#include "framework/app/IInitializableService.h"

// The game modes that are switched on.
class GameplayConfigService final : public IInitializableService {
public:
    Event<> OnGameplayConfigChanged;

    // Whether levels that have a time limit are played against it.
    bool IsLevelTimerModeEnabled() const { return _isLevelTimerModeEnabled; }
    void SetLevelTimerModeFromRemote(bool isEnabled) {
        if (isEnabled == _isLevelTimerModeEnabled) return;
        _isLevelTimerModeEnabled = isEnabled;
        OnGameplayConfigChanged();
    }

    // Every launch starts without the timer mode.
    void Initialize() override { SetLevelTimerModeFromRemote(false); }

private:
    bool _isLevelTimerModeEnabled = false;
};
