#pragma once

#include "framework/time/DateTime.h"

// Published on the message router once per second, for countdowns and other time-dependent state.
struct EverySecondTickCommand {
    DateTime timeNow;
};

// Services of the application that implement this are called once per second.
class IEverySecondTickable {
public:
    virtual ~IEverySecondTickable() = default;

    virtual void EverySecondTick() = 0;
};
