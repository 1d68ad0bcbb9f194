#pragma once

#include "engine/container/EntryPoints.h"

#include <vector>

class IEverySecondTickable;

// Ticks once per second of real time, even while the game's clock is stopped. After a stall it ticks once,
// not for every missed second.
class TimerDispatcher final : public ITickable {
public:
    explicit TimerDispatcher(const std::vector<IEverySecondTickable*>& tickables) : _tickables(tickables) {}

    void Tick() override;

private:
    const std::vector<IEverySecondTickable*>& _tickables;
    int _lastTick = 0;  // in seconds since the game's start
};
