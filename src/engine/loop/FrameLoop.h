#pragma once

#include "engine/core/Event.h"

// Runs all game code, frame by frame, in this order: new entry points and components start, services tick,
// components update, pieces move, outside services deliver, tasks and tweens advance, late updates, drawing.
//
// At the end of the frame destroyed objects are freed and writes begin.
class FrameLoop {
public:
    static FrameLoop& Get();

    // Runs a frame with the time that has passed since the last one.
    void Run();
    // Runs a frame of this length. The clock must be held.
    void Run(double seconds);

    // Raised when backend, ads and notifications may deliver results. They never call back synchronously.
    Event<> OnDelivery;

    // Turned off by tests, which draw only the frames that they need.
    void SetDrawing(bool isDrawing) { _isDrawing = isDrawing; }

private:
    void RunSteps();

    bool _isDrawing = true;
};
