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

// Executes all requests in order, starting in the next frame.
class NavigationDispatcher final : public IDisposable, public Kept, public EventListener {
public:
    NavigationDispatcher(NavigationTree& tree, INavigationDiagnostics& diagnostics);

    void Enqueue(NavigationRequest request);
    // Whether a popup was opened after this view, or is about to open.
    bool HasPopup(NodeHandle since) const { return !_queue.empty() || _tree.HasPopup(since); }
    void Dispose() override;

private:
    Task<> Pump();

    NavigationTree& _tree;
    INavigationDiagnostics& _diagnostics;
    std::deque<NavigationRequest> _queue;
    CancellationSource _life;
    bool _isPumping = false;
};

// Opens screens and popups. What the services of a view open lies above it and closes with it; everything
// else stays open when the screen changes.
//
// `given` holds the data of a popup, such as its rewards, and is injected into the presenter's constructor. A
// popup that is already open above the same view is not opened again, unless the options allow it.
class Navigation final : public Kept {
public:
    Navigation(NodeHandle origin, NavigationDispatcher& dispatcher)
        : _origin(origin), _dispatcher(dispatcher) {}

    void OpenScreen(std::string id);
    void OpenPopup(std::string id) { Open(std::move(id), {}, std::nullopt); }
    template <class Given>
    void OpenPopup(std::string id, Given given) {
        Open(std::move(id), Give(std::move(given)), std::nullopt);
    }

    // Completes when the popup has closed or couldn't be opened. Cancelling ends the wait, not the popup.
    Task<> OpenPopupAsync(std::string id, CancellationToken token = {}) {
        return OpenAndWait(std::move(id), {}, std::move(token));
    }
    template <class Given>
    Task<> OpenPopupAsync(std::string id, Given given, CancellationToken token = {}) {
        return OpenAndWait(std::move(id), Give(std::move(given)), std::move(token));
    }
    // For popups that open by themselves: waits until the player has closed what lies above this view.
    Task<> WaitForPopups(CancellationToken token);

private:
    template <class Given>
    static Scope::Install Give(Given given) {
        return [held = std::make_shared<Given>(std::move(given))](ContainerBuilder& services) {
            services.AddMade([held](Resolver&) { return held; });
        };
    }
    void Open(std::string id, Scope::Install given, std::optional<Completion<>> closed);
    Task<> OpenAndWait(std::string id, Scope::Install given, CancellationToken token);

    NodeHandle _origin;
    NavigationDispatcher& _dispatcher;
};

// Registers the navigation services in the scope of a scene.
void RegisterNavigation(ContainerBuilder& services, std::vector<ViewEntry> views, NavigationOptions options);
