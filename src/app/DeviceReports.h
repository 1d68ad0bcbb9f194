#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

class ApplicationLifecycle;
class VantricClient;

// Brings to the application's services what device and frame loop have to tell them: that the player leaves
// or comes back, and when it is the backend's turn.
class DeviceReports final : public IInitializable, public IDisposable, public EventListener {
public:
    DeviceReports(ApplicationLifecycle& lifecycle, VantricClient& backend)
        : _lifecycle(lifecycle), _backend(backend) {}

    void Initialize() override;
    void Dispose() override { StopListening(); }

private:
    ApplicationLifecycle& _lifecycle;
    VantricClient& _backend;
};
