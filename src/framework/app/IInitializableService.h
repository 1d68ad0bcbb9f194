#pragma once

// A service of the game scene that has something to do before play begins: registering it is enough. They
// are initialised one after another, in the order of registration. The scene is there already, unlike for an
// IInitializable, and play begins even if one fails.
class IInitializableService {
public:
    virtual ~IInitializableService() = default;

    virtual void Initialize() = 0;
};
