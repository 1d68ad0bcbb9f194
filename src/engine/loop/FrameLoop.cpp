/*
 * Runs a frame as a fixed sequence of steps, after moving the clock either by real time or by a
 * given length. The order matters, since later steps build on what earlier ones have done.
 */
#include "engine/loop/FrameLoop.h"

#include "engine/container/Container.h"
#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "engine/device/DataFile.h"
#include "engine/device/Input.h"
#include "engine/device/Keyboard.h"
#include "engine/device/Preferences.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "engine/scene/FrameCallbacks.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UITouches.h"

FrameLoop& FrameLoop::Get() {
    static ProcessWide<FrameLoop> loop;
    return *loop;
}

void FrameLoop::Run() {
    Clock::Get().BeginFrame();
    RunSteps();
}

void FrameLoop::Run(double seconds) {
    Clock::Get().Advance(seconds);
    RunSteps();
}

void FrameLoop::RunSteps() {
    FrameCallbacks& components = FrameCallbacks::Get();
    Input::Get().BeginFrame();
    Keyboard::Get().BeginFrame();
    Guarded("UITouches", [] { UITouches::Get().Process(); });

    Scope::StartNew();
    // Lies between the two starts, so that canvases made by new entry points are laid out before
    // new components start.
    Canvas::LayOutNewcomers();
    components.StartNew();

    Scope::TickAll();
    components.Update();
    components.PhysicsStep(float(Clock::Get().DeltaTime()));

    Guarded("FrameLoop", [&] { OnDelivery(); });
    Scheduler::Get().RunFrame();

    // Repeated because updates, deliveries and tasks may have added canvases since the first time.
    Canvas::LayOutNewcomers();
    components.LateUpdate();
    Scheduler::Get().ResumeWoken();

    if (_isDrawing && Window::IsOpen()) {
        Guarded("Painter", [] { Painter::Get().DrawFrame(); });
        Window::Get().Present();
    } else {
        Canvas::LayOutAll();  // game code reads sizes, whether or not anything is drawn
    }

    // Waits until the frame is drawn, so that no step before it sees the scene change midway.
    // Destroyed objects are freed only after it.
    Guarded("Scenes", [] { Scenes::Get().ChangeIfAsked(); });
    components.FreeDestroyed();
    // Comes this late to include what game code has set during the frame.
    Preferences::Get().Save();
    DataFile::EndFrame();
}
