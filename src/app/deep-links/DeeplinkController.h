#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Event.h"

#include <string>

class Router;

// Tells the game of links that open it while it runs. One that comes while it still starts waits until
// somebody listens.
class DeeplinkController final : public IInitializable, public IDisposable {
public:
    explicit DeeplinkController(Router& router) : _router(router) {}

    void Initialize() override;
    void Dispose() override { _listening = {}; }
    // The first level or screen is there.
    void Release();

private:
    void OnDeepLinkActivated(const std::string& link);

    Router& _router;
    Subscription _listening;
    std::string _waiting;
    bool _isReleased = false;
};
