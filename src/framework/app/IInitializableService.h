#pragma once

// A service of the game scene that is initialised before play begins, in the order of registration. Unlike
// for an IInitializable, the scene exists by then, and a service that throws doesn't stop the others.
class IInitializableService {
public:
    virtual ~IInitializableService() = default;

    virtual void Initialize() = 0;
};
