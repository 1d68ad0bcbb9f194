#pragma once

#include "framework/time/DateTime.h"

// Shifts the game clock, for testing later dates.
class ITimeProviderDebug {
public:
    virtual ~ITimeProviderDebug() = default;

    virtual TimeSpan Offset() const = 0;
    virtual void SetOffset(TimeSpan offset) = 0;
};

// In the game that players get, the clock can't be shifted.
class NoOpTimeProviderDebug final : public ITimeProviderDebug {
public:
    TimeSpan Offset() const override { return {}; }
    void SetOffset(TimeSpan) override {}
};
