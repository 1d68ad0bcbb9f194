#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

#include <string>

class Router;

// Tells the game of links that open it. The one that starts it, or comes while it still starts, waits until
// somebody listens.
class DeeplinkController final : public IInitializable, public IDisposable, public EventListener {
public:
    explicit DeeplinkController(Router& router) : _router(router) {}

    void Initialize() override;
    void Dispose() override { StopListening(); }
    // The first level or screen is there.
    void Release();

private:
    void OnDeepLinkActivated(const std::string& link);

    Router& _router;
    std::string _waiting;
    bool _isReleased = false;
};
