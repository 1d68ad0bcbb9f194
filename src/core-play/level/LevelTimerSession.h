#pragma once

// The countdown of a level. It starts with the player's first drag and only advances in Tick.
class LevelTimerSession {
public:
    // For a new level. Without the timer mode, or with no duration, there is no countdown.
    void Reset(int durationSeconds, bool isTimerModeActive);
    // True when this call has started the countdown.
    bool TryBeginOnFirstStep();
    void Tick(float seconds);
    // An expired countdown continues with them.
    void AddBonusSeconds(int seconds);
    // Stops the countdown when the level is won.
    void StopForLevelComplete() { _stoppedForLevelComplete = true; }

    bool IsArmed() const { return _armed; }
    bool HasFirstInteractionStarted() const { return _started; }
    bool IsCounting() const { return _armed && _started && !_expired && !_stoppedForLevelComplete; }
    bool IsExpired() const { return _expired; }
    float RemainingSeconds() const { return _armed ? _remaining : 0; }

private:
    float _remaining = 0;
    bool _armed = false;
    bool _started = false;
    bool _expired = false;
    bool _stoppedForLevelComplete = false;
};
