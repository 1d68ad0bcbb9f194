#pragma once

#include "framework/time/DateTime.h"

// The clock for game rules. Unlike the device clock, it can be corrected by a backend.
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
