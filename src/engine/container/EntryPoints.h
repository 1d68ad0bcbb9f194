#pragma once

#include "engine/core/Cancellation.h"

template <class T>
class Task;
class Routes;

// The life-cycle interfaces of services. Registering a class that implements one is enough; each phase runs
// in the order of registration.

// Called while the scope is built, after the build callbacks. An exception aborts the build.
class IInitializable {
public:
    virtual ~IInitializable() = default;
    virtual void Initialize() = 0;
};

// Called after all Initialize() calls of the scope.
class IPostInitializable {
public:
    virtual ~IPostInitializable() = default;
    virtual void PostInitialize() = 0;
};

// Called at the end of the build. The routes stay mapped until the scope ends.
class IRouteHandler {
public:
    virtual ~IRouteHandler() = default;
    virtual void MapRoutes(Routes& routes) = 0;
};

// Called in the next frame, before the first tick.
class IStartable {
public:
    virtual ~IStartable() = default;
    virtual void Start() = 0;
};

// Called after all Start() calls of the scope. The token is cancelled when the scope ends.
class IAsyncStartable {
public:
    virtual ~IAsyncStartable() = default;
    virtual Task<void> StartAsync(CancellationToken token) = 0;
};

// Called every frame, before the components' updates.
class ITickable {
public:
    virtual ~ITickable() = default;
    virtual void Tick() = 0;
};

// Called when the scope ends, in reverse order of creation, while its other services still exist.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};
