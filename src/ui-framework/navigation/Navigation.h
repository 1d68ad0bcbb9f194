#pragma once

#include "engine/container/Container.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <deque>
#include <memory>
#include <string>

class INavigationDiagnostics;

// Carries out all requests, one after the other, from the next frame on.
class NavigationDispatcher final : public IDisposable, public Kept, public EventListener {
public:
    NavigationDispatcher(NavigationTree& tree, INavigationDiagnostics& diagnostics);

    void Enqueue(NavigationRequest request);
    void Dispose() override;

private:
    Task<> Pump();

    NavigationTree& _tree;
    INavigationDiagnostics& _diagnostics;
    std::deque<NavigationRequest> _queue;
    CancellationSource _life;
    bool _isPumping = false;
};

// Opens screens and popups. What a view's own services open lies above that view and closes with it; what
// others open stays when the screen changes.
//
// What a showing is about (a card, rewards, whom to answer) is given along, and the presenter takes it in its
// constructor. A popup that is open already at the same place is not opened twice, unless the options say so.
class Navigation final : public Kept {
public:
    Navigation(ViewNodeId origin, NavigationDispatcher& dispatcher)
        : _origin(origin), _dispatcher(dispatcher) {}

    void OpenScreen(std::string id);
    void OpenPopup(std::string id) { Open(std::move(id), {}, std::nullopt); }
    template <class Given>
    void OpenPopup(std::string id, Given given) {
        Open(std::move(id), Give(std::move(given)), std::nullopt);
    }

    // Over when the popup has closed, or could not be opened. Cancelling ends the wait and leaves the popup.
    Task<> OpenPopupAsync(std::string id, CancellationToken token = {}) {
        return OpenAndWait(std::move(id), {}, std::move(token));
    }
    template <class Given>
    Task<> OpenPopupAsync(std::string id, Given given, CancellationToken token = {}) {
        return OpenAndWait(std::move(id), Give(std::move(given)), std::move(token));
    }

private:
    template <class Given>
    static Scope::Install Give(Given given) {
        return [held = std::make_shared<Given>(std::move(given))](ContainerBuilder& services) {
            services.AddMade([held](Resolver&) { return held; });
        };
    }
    void Open(std::string id, Scope::Install given, std::optional<Completion<>> closed);
    Task<> OpenAndWait(std::string id, Scope::Install given, CancellationToken token);

    ViewNodeId _origin;
    NavigationDispatcher& _dispatcher;
};

// Registers all of navigation in the scope of a scene.
void InstallNavigation(ContainerBuilder& services, std::vector<ViewEntry> views, NavigationOptions options);
