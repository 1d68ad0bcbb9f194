#pragma once

#include "framework/time/DateTime.h"

// The clock that the game's rules go by. The device's own can be wrong; a backend may correct it.
class ITimeProvider {
public:
    virtual ~ITimeProvider() = default;

    virtual DateTime Now() const = 0;
};

// The device's clock, in local time.
class SystemTimeProvider final : public ITimeProvider {
public:
    DateTime Now() const override { return DateTime::Now(); }
};
