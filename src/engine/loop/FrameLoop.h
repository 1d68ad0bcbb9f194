#pragma once

#include "engine/core/Event.h"

// Runs the game frame by frame. All game code is called from here, in this order: entry points and components
// that are new start; services tick, then components update; pieces move; outside services deliver; tasks and
// tweens go on; late updates; drawing. At the end, what was destroyed meanwhile is freed, and what was
// written is on its way to the disk.
class FrameLoop {
public:
    static FrameLoop& Get();

    // A frame of the length that has passed on the device since the last one.
    void Run();
    // A frame of a held clock.
    void Run(double seconds);

    // When outside services (backend, ads, notifications) hand over what has arrived. They never call back
    // from inside a call.
    Event<> OnDelivery;

    // Tests save the time and draw only the pictures they want to see.
    void SetDrawing(bool isDrawing) { _isDrawing = isDrawing; }

private:
    void RunSteps();

    bool _isDrawing = true;
};
