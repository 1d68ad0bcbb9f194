#pragma once

// The countdown of a level. It starts with the player's first drag and stands still when nobody calls Tick.
class LevelTimerSession {
public:
    // For a new level. Without the timer mode, or with no duration, there is no countdown.
    void Reset(int durationSeconds, bool isTimerModeActive);
    // Tells whether this was the drag that started it.
    bool TryBeginOnFirstStep();
    void Tick(float seconds);
    // An expired countdown goes on with these.
    void AddBonusSeconds(int seconds);
    // The level is won: no time counts any more.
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
