#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Event.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

#include <vector>

class IInitializableService;

// Initialises the services that the game scene needs before play begins.
class ServiceQueueManager final : public IAsyncStartable, public Kept {
public:
    explicit ServiceQueueManager(const std::vector<IInitializableService*>& services) : _services(services) {}

    // Raised once, when all services are initialised. Late subscribers check IsReady instead.
    Event<> OnBeforeSplashHide;
    bool IsReady() const { return _isReady; }

    // Runs after the scope's other entry points, so that listeners of the first board are already subscribed.
    Task<> StartAsync(CancellationToken token) override;

private:
    const std::vector<IInitializableService*>& _services;
    bool _isReady = false;
};
