/*
 * Declares a service that is started and disposed from outside, listens for events and holds the
 * scene objects of its pictures.
 */
#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/container/Resolver.h"
#include "engine/core/EventListener.h"
#include "engine/scene/Ref.h"
#include "outside/ads/TestAdNetwork.h"

class SceneObject;
struct Template;

// Draws the ads of the test network over the game, labelled as test ads.
class TestAdViews final : public IStartable, public IDisposable, public EventListener {
public:
    // Both arguments are kept as references, so the network and the resolver must outlive this
    // object.
    TestAdViews(TestAdNetwork& network, Resolver& services) : _network(network), _services(services) {}

    void Start() override;
    void Dispose() override;

private:
    void Refresh();
    void Show(Ref<SceneObject>& picture, bool isSeen, const Template& ad);

    TestAdNetwork& _network;
    Resolver& _services;
    Ref<SceneObject> _fullscreen, _banner, _rectangle, _debugger;
};
