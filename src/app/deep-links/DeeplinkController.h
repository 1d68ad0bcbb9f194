#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

#include <string>

class Router;

// Publishes the links that open the game. A link that starts the game, or arrives during start-up, is held
// back until Release().
class DeeplinkController final : public IInitializable, public IDisposable, public EventListener {
public:
    explicit DeeplinkController(Router& router) : _router(router) {}

    void Initialize() override;
    void Dispose() override { StopListening(); }
    // Call when levels and screens can be opened.
    void Release();

private:
    void OnDeepLinkActivated(const std::string& link);

    Router& _router;
    std::string _waiting;
    bool _isReleased = false;
};
