#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Event.h"

#include <vector>

class ApplicationLifecycle;
class VantricClient;

// Brings to the application's services what device and frame loop have to tell them: that the player leaves
// or comes back, and when it is the backend's turn.
class DeviceReports final : public IInitializable, public IDisposable {
public:
    DeviceReports(ApplicationLifecycle& lifecycle, VantricClient& backend)
        : _lifecycle(lifecycle), _backend(backend) {}

    void Initialize() override;
    void Dispose() override { _listening.clear(); }

private:
    ApplicationLifecycle& _lifecycle;
    VantricClient& _backend;
    std::vector<Subscription> _listening;
};
