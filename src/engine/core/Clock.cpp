/*
 * Measures the time between frames and adds it up, both unscaled and as game time. BeginFrame()
 * reads the device's clock; after Hold(), Advance() replaces it and also moves the real time and
 * the date. Both end in Move(), so the frame number and the times change together.
 */
#include "engine/core/Clock.h"

#include "engine/core/ProcessWide.h"

#include <algorithm>
#include <ctime>
#include <stdexcept>

// Clamps game time after a hitch, so that nothing on screen jumps ahead.
constexpr double LongestGameFrame = 1.0 / 3;

static double SecondsSinceBoot() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

static const double startOfRun = SecondsSinceBoot();

Clock& Clock::Get() {
    static ProcessWide<Clock> clock;
    return *clock;
}

void Clock::BeginFrame() {
    if (_held) throw std::logic_error("The clock is held: only Advance moves it");
    const double now = RealTime();
    // The first frame has no earlier one to measure from and takes no time.
    const double seconds = _frame == 0 ? 0 : now - _frameBeganAt;
    _frameBeganAt = now;
    // A hitch of 2 s at scale 0.5 counts as 2 s unscaled, but as 1/3 * 0.5 = 1/6 s of game time.
    Move(seconds, std::min(seconds, LongestGameFrame) * _timeScale);
}

void Clock::Move(double seconds, double scaledSeconds) {
    ++_frame;
    _unscaledDeltaTime = seconds;
    _unscaledTime += seconds;
    _deltaTime = scaledSeconds;
    _time += scaledSeconds;
}

double Clock::RealTime() const {
    return _held ? _held->realTime : SecondsSinceBoot() - startOfRun;
}

Clock::Moment Clock::Now() const {
    return _held ? _held->now : std::chrono::system_clock::now();
}

std::chrono::seconds Clock::UtcOffset(Moment at) const {
    if (_held) return _held->utcOffset;
    const std::time_t time = std::chrono::system_clock::to_time_t(at);
    std::tm local{};
    localtime_r(&time, &local);
    return std::chrono::seconds(local.tm_gmtoff);
}

void Clock::Hold(Moment now, std::chrono::seconds utcOffset) {
    // RealTime() is read before _held is replaced, so real time doesn't jump, even when a held
    // clock is held again.
    _held = Held{RealTime(), now, utcOffset};
}

void Clock::SetNow(Moment now) {
    if (!_held) throw std::logic_error("Only a held clock can be set");
    _held->now = now;
}

void Clock::Advance(double seconds) {
    if (!_held) throw std::logic_error("Only a held clock can be advanced");
    _held->realTime += seconds;
    _held->now += std::chrono::duration_cast<Moment::duration>(std::chrono::duration<double>(seconds));
    // Not clamped, so a test can pass a long time in one frame.
    Move(seconds, seconds * _timeScale);
}
