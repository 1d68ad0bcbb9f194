/*
 * Stamps each tick with the provider's time at the moment of the call, so receivers of the
 * EverySecondTickCommand needn't ask for it. Router and provider are held by reference and must
 * outlive the object.
 */
#pragma once

#include "engine/container/Router.h"
#include "framework/time/EverySecondTick.h"
#include "framework/time/ITimeProvider.h"

// Publishes every tick on the message router.
class EverySecondTickableController final : public IEverySecondTickable {
public:
    EverySecondTickableController(Router& router, ITimeProvider& time) : _router(router), _time(time) {}

    void EverySecondTick() override { _router.Publish(EverySecondTickCommand{_time.Now()}); }

private:
    Router& _router;
    ITimeProvider& _time;
};
