/*
 * Compares whole seconds: 4.1 and 4.9 both give 4 and tick once. Each tickable runs in its own
 * Guarded call.
 */
#include "app/ticks/TimerDispatcher.h"

#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/TypeName.h"
#include "framework/time/EverySecondTick.h"

void TimerDispatcher::Tick() {
    const int now = int(Clock::Get().RealTime());
    if (now <= _lastTick) return;
    _lastTick = now;
    for (IEverySecondTickable* tickable : _tickables)
        Guarded(ClassName(*tickable), [&] { tickable->EverySecondTick(); });
}
