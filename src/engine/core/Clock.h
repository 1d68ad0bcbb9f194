#pragma once

#include <chrono>
#include <cstdint>
#include <optional>

// The game's only source of time, in seconds. Follows the device's clock unless a test holds it.
class Clock {
public:
    using Moment = std::chrono::system_clock::time_point;

    static Clock& Get();

    // Begins a frame. All times below except RealTime() and Now() are constant until the next one.
    void BeginFrame();
    std::uint64_t Frame() const { return _frame; }

    // Game time, scaled by TimeScale().
    double Time() const { return _time; }
    double DeltaTime() const { return _deltaTime; }
    double UnscaledTime() const { return _unscaledTime; }
    double UnscaledDeltaTime() const { return _unscaledDeltaTime; }

    double TimeScale() const { return _timeScale; }
    void SetTimeScale(double scale) { _timeScale = scale; }

    // Time since the start of the process, including any sleep of the device.
    double RealTime() const;

    // Wall-clock time, and the offset of local time from UTC.
    Moment Now() const;
    std::chrono::seconds UtcOffset(Moment at) const;
    std::chrono::seconds UtcOffset() const { return UtcOffset(Now()); }

    // For tests: freezes the clock. From then on only Advance() moves it, one frame per call.
    void Hold(Moment now, std::chrono::seconds utcOffset = {});
    void Advance(double seconds);
    // Changes the date without passing game time, like a player in the device's settings.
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
