/*
 * Gives the timer an end time made of the current time and the rest of the break, whenever the
 * component is enabled or a break is activated.
 */
#pragma once

#include "engine/container/Resolver.h"
#include "framework/time/ITimeProvider.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "shelf/timers/BrindlemoorBaseTimerBridge.h"

// Counts down to the end of the coffee break.
class CoffeeBreakTimerBridge final : public BrindlemoorBaseTimerBridge {
public:
    DateTime GetEndTime() const override { return _time->Now() + _coffee->BreakRemaining(); }

    void Inject(Resolver& from) override {
        from.Fill(_coffee);
        from.Fill(_time);
    }
    // Needed because the timer gets a fixed end: a break activated later would otherwise not reach
    // it.
    void OnCreate() override { Listen(_coffee->OnBreakActivated, &CoffeeBreakTimerBridge::SetEndTime); }

private:
    CoffeeBreakService* _coffee = nullptr;
    ITimeProvider* _time = nullptr;
};
