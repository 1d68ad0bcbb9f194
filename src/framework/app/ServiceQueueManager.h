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

    // Raised once, when all services are ready. Who comes later asks IsReady.
    Event<> OnBeforeSplashHide;
    bool IsReady() const { return _isReady; }

    // After all entry points of the scope have started, so that those who follow the first board are there.
    Task<> StartAsync(CancellationToken token) override;

private:
    const std::vector<IInitializableService*>& _services;
    bool _isReady = false;
};
