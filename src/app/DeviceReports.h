#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

class ApplicationLifecycle;
class VantricClient;

// Forwards pause and focus changes of the device to the application's lifecycle, and lets the backend client
// deliver its answers once per frame.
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
