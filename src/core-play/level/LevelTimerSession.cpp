/*
 * Runs a level's countdown: Reset arms it, the first step starts it, and Tick lowers it until it
 * expires.
 */
#include "core-play/level/LevelTimerSession.h"

void LevelTimerSession::Reset(int durationSeconds, bool isTimerModeActive) {
    *this = {};
    _armed = isTimerModeActive && durationSeconds > 0;
    _remaining = float(durationSeconds);
}

bool LevelTimerSession::TryBeginOnFirstStep() {
    if (!_armed || _started || _expired) return false;
    _started = true;
    return true;
}

void LevelTimerSession::Tick(float seconds) {
    if (!IsCounting()) return;
    _remaining -= seconds;
    if (_remaining > 0) return;
    // Drops the overshoot, so bonus seconds count in full: 0.1 minus 0.5 becomes 0, and 10 more
    // give 10.
    _remaining = 0;
    _expired = true;
}

void LevelTimerSession::AddBonusSeconds(int seconds) {
    if (!_armed || seconds <= 0) return;
    _expired = false;
    _remaining += float(seconds);
}
