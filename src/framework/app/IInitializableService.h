#pragma once

// A service of the game scene that has something to do before play begins: registering it is enough. They
// are initialised one after another, in the order of registration.
class IInitializableService {
public:
    virtual ~IInitializableService() = default;

    virtual void Initialize() = 0;
};
