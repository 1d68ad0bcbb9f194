#pragma once

#include <chrono>
#include <cstdint>
#include <optional>

// All time that the game reads, in seconds. It follows the device, or moves only when a test tells it to.
class Clock {
public:
    using Moment = std::chrono::system_clock::time_point;

    static Clock& Get();

    // Begins a frame; everything below except RealTime() and Now() stands still until the next one.
    void BeginFrame();
    std::uint64_t Frame() const { return _frame; }

    // Game time, which TimeScale slows, stops or speeds up.
    double Time() const { return _time; }
    double DeltaTime() const { return _deltaTime; }
    double UnscaledTime() const { return _unscaledTime; }
    double UnscaledDeltaTime() const { return _unscaledDeltaTime; }

    double TimeScale() const { return _timeScale; }
    void SetTimeScale(double scale) { _timeScale = scale; }

    // Since the start of the run, the device's sleep included.
    double RealTime() const;

    // The date, and how far local time is ahead of universal time at a moment.
    Moment Now() const;
    std::chrono::seconds UtcOffset(Moment at) const;
    std::chrono::seconds UtcOffset() const { return UtcOffset(Now()); }

    // For tests: from here on time moves by Advance() alone, a frame each, and the date with it.
    void Hold(Moment now, std::chrono::seconds utcOffset = {});
    void Advance(double seconds);
    // Moves the date, as a player does in the device's settings; no game time passes.
    void SetNow(Moment now);

private:
    struct Held {
        double realTime;
        Moment now;
        std::chrono::seconds utcOffset;
    };

    void Move(double seconds, double scaledSeconds);

    std::uint64_t _frame = 0;
    double _time = 0, _deltaTime = 0;
    double _unscaledTime = 0, _unscaledDeltaTime = 0;
    double _timeScale = 1;
    double _frameBeganAt = 0;
    std::optional<Held> _held;
};
