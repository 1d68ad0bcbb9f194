#pragma once

#include "engine/container/EntryPoints.h"

#include <vector>

class IEverySecondTickable;

// The heartbeat of the game, once per second of real time. It goes on while the game's clock stands still,
// and after a stall it beats once, not for every second missed.
class TimerDispatcher final : public ITickable {
public:
    explicit TimerDispatcher(const std::vector<IEverySecondTickable*>& tickables) : _tickables(tickables) {}

    void Tick() override;

private:
    const std::vector<IEverySecondTickable*>& _tickables;
    int _lastTick = 0;  // in seconds since the game's start
};
