#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

#include <string>

class Router;

// Tells the game of links that open it while it runs.
class DeeplinkController final : public IInitializable, public IDisposable, public EventListener {
public:
    explicit DeeplinkController(Router& router) : _router(router) {}

    void Initialize() override;
    void Dispose() override { StopListening(); }

private:
    void OnDeepLinkActivated(const std::string& link);

    Router& _router;
};
