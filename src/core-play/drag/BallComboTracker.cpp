/*
 * Turns the time between swallowed balls into a combo number, which it reports from the second
 * ball of a chain on.
 */
#include "core-play/drag/BallComboTracker.h"

#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"

BallComboTracker& BallComboTracker::Get() {
    static ProcessWide<BallComboTracker> tracker;
    return *tracker;
}

void BallComboTracker::NotifySwallowComplete() {
    const double now = Clock::Get().Time();
    const bool goesOn = now - _lastSwallowTime <= ComboWindowSeconds;
    _lastSwallowTime = now;
    _ballsInChain = goesOn ? _ballsInChain + 1 : 1;
    if (_ballsInChain < MinDisplayCombo) return;
    constexpr int Steps = MaxDisplayCombo - MinDisplayCombo + 1;
    // Lengths 2 to 8 are reported unchanged; nine balls give (9 - 2) % 7 + 2 = 2.
    OnCombo((_ballsInChain - MinDisplayCombo) % Steps + MinDisplayCombo);
}

void BallComboTracker::Reset() {
    _lastSwallowTime = -1000;
    _ballsInChain = 0;
}
