/*
 * Queues navigation requests and executes them one by one on the tree, reporting the refused ones.
 * Navigation turns calls into requests that carry the node they come from. A single pump runs
 * while there is work, and Dispose() ends it and releases everyone who still waits for a queued
 * popup.
 */
#include "ui-framework/navigation/Navigation.h"

#include "engine/core/Guard.h"
#include "ui-framework/navigation/NavigationInspector.h"
#include "ui-framework/navigation/ViewVariants.h"

NavigationDispatcher::NavigationDispatcher(NavigationTree& tree, INavigationDiagnostics& diagnostics)
    : _tree(tree), _diagnostics(diagnostics) {
    Listen(_tree.OnCloseAsked,
           [this](NodeHandle node) { Enqueue({.kind = NavigationRequestKind::Close, .origin = node}); });
}

void NavigationDispatcher::Enqueue(NavigationRequest request) {
    // After disposal no pump would take the request, so its waiter is released at once.
    if (_life.IsCancelled()) {
        if (request.closed) request.closed->Complete();
        return;
    }
    _queue.push_back(std::move(request));
    if (!_isPumping) Pump().Forget();
}

Task<> NavigationDispatcher::Pump() {
    // Set before the first wait, so further requests in this frame join the queue instead of
    // starting a second pump.
    _isPumping = true;
    co_await NextFrame(_life.Token());
    while (!_queue.empty()) {
        // Taken off the queue before it runs, because executing it may enqueue more. Those go to
        // the back and the same loop handles them.
        NavigationRequest request = std::move(_queue.front());
        _queue.pop_front();
        Guarded("Navigation", [&] {
            if (const auto done = _tree.Execute(std::move(request)); !done) _diagnostics.Report(done.Error());
        });
    }
    _isPumping = false;
}

void NavigationDispatcher::Dispose() {
    // Cancelled first: a request made in response to a completion below is then turned away
    // instead of queued.
    _life.Cancel();
    for (const NavigationRequest& request : std::exchange(_queue, {}))
        if (request.closed) request.closed->Complete();
}

void Navigation::OpenScreen(std::string id) {
    _dispatcher.Enqueue({.kind = NavigationRequestKind::Screen, .id = std::move(id), .origin = _origin});
}

void Navigation::Open(std::string id, Scope::Install given, std::optional<Completion<>> closed) {
    _dispatcher.Enqueue({.kind = NavigationRequestKind::Popup,
                         .id = std::move(id),
                         .origin = _origin,
                         .given = std::move(given),
                         .closed = std::move(closed)});
}

Task<> Navigation::OpenAndWait(std::string id, Scope::Install given, CancellationToken token) {
    // The request gets this completion too, and the wait below ends when it is completed.
    const Completion<> closed;
    Open(std::move(id), std::move(given), closed);
    co_await closed.Wait(token);
}

Task<> Navigation::WaitForPopups(CancellationToken token) {
    // Any queued request counts as a popup here, even one from another view, since it may be about
    // to open one.
    co_await Until([&views = _dispatcher, view = _origin] { return !views.HasPopup(view); },
                   std::move(token));
}

void RegisterNavigation(ContainerBuilder& services, std::vector<ViewEntry> views, NavigationOptions options) {
    services.Add<NavigationCatalog>(std::move(views));
    services.Add<LogNavigationDiagnostics>().As<INavigationDiagnostics>();
    services.Add<ViewVariantSelector>();
    services.Add<NavigationTree>(std::move(options));
    services.Add<NavigationDispatcher>();
    // What this one opens has the root as its origin, not a particular view.
    services.Add<Navigation>(NavigationTree::Root);
    services.Add<InspectedNavigation>();
}
