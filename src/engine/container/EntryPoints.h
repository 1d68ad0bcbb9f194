#pragma once

#include "engine/core/Cancellation.h"

template <class T>
class Task;
class Routes;

// A service that takes part in its scope's life implements these; registering it is enough. Each phase runs
// in the order of registration.

// While the scope is built, after the build callbacks. What throws here undoes the build.
class IInitializable {
public:
    virtual ~IInitializable() = default;
    virtual void Initialize() = 0;
};

// When all of the scope is initialised.
class IPostInitializable {
public:
    virtual ~IPostInitializable() = default;
    virtual void PostInitialize() = 0;
};

// Receives commands of the message router from the end of the build until the scope's end.
class IRouteHandler {
public:
    virtual ~IRouteHandler() = default;
    virtual void MapRoutes(Routes& routes) = 0;
};

// In the next frame, before the first tick.
class IStartable {
public:
    virtual ~IStartable() = default;
    virtual void Start() = 0;
};

// Right after the scope's starts; the token is cancelled when the scope ends.
class IAsyncStartable {
public:
    virtual ~IAsyncStartable() = default;
    virtual Task<void> StartAsync(CancellationToken token) = 0;
};

// Every frame, before the components' updates.
class ITickable {
public:
    virtual ~ITickable() = default;
    virtual void Tick() = 0;
};

// With the scope, last made first. Other services of the scope still exist then.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};
