#pragma once

#include "engine/core/Event.h"

// Counts balls that are swallowed in quick succession.
class BallComboTracker {
public:
    static BallComboTracker& Get();

    static constexpr float ComboWindowSeconds = 2;
    static constexpr int MinDisplayCombo = 2;
    static constexpr int MaxDisplayCombo = 8;  // longer chains start again at the smallest

    Event<int> OnCombo;

    void NotifySwallowComplete();
    void Reset();

private:
    double _lastSwallowTime = -1000;
    int _ballsInChain = 0;
};
