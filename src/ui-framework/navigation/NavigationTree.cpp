/*
 * Keeps the open views in a tree, where each parent owns its children, and opens or closes them on
 * request. Execute finds the origin by its handle and passes control to Open and Create or to
 * Close. _nodes indexes the same nodes by raw pointer, so Create adds a node only once its
 * services are built, and Close removes it before it is freed. Close ends the view's services and
 * leaves the scene object to PlayOut, which can outlast the node.
 */
#include "ui-framework/navigation/NavigationTree.h"

#include "engine/core/Guard.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "ui-framework/navigation/Navigation.h"
#include "ui-framework/navigation/ViewFlow.h"
#include "ui-framework/navigation/ViewVariants.h"

#include <algorithm>

using Done = Result<NavigationError>;

NavigationTree::NavigationTree(NavigationOptions options, NavigationCatalog& catalog,
                               ViewVariantSelector& variants, IViewExperimentReporter* reporter, Scope& scope)
    : _options(std::move(options)),
      _catalog(catalog),
      _variants(variants),
      _reporter(reporter),
      _scope(scope) {
    // A request without an origin has the default handle, which equals Root, so Execute finds this
    // node for it.
    _nodes[Root] = &_root;
}

Done NavigationTree::Execute(NavigationRequest request) {
    // Copied before anything can fail, so that a caller who waits for the closing is released if
    // no view opens. If one opens, Close completes its node's copy instead.
    const std::optional<Completion<>> closed = request.closed;
    Done done;
    try {
        const auto origin = _nodes.find(request.origin);
        // Dispose leaves the root in _nodes, so without this flag a late request could still open
        // a view above it.
        if (_isDisposed)
            done = Done::Failure({NavigationErrorCode::Cancelled, request.id});
        else if (origin == _nodes.end())
            done = Done::Failure({NavigationErrorCode::StaleNode, request.id});
        else if (request.kind == NavigationRequestKind::Close)
            done = CloseAsAsked(*origin->second);
        else
            done = Open(request, *origin->second);
    } catch (...) {
        if (closed) closed->Complete();
        throw;
    }
    if (closed && !done) closed->Complete();
    return done;
}

Done NavigationTree::Open(NavigationRequest& request, Node& origin) {
    const auto entry = _catalog.Resolve(request.id);
    if (!entry) return Done::Failure(entry.Error());
    const ViewKind wanted =
        request.kind == NavigationRequestKind::Screen ? ViewKind::Screen : ViewKind::Popup;
    // Checked before the active screen is closed, so a refused request leaves it open.
    if (entry.Value()->kind != wanted) return Done::Failure({NavigationErrorCode::KindMismatch, request.id});

    if (wanted == ViewKind::Screen) {
        if (_activeScreen) Close(*_activeScreen);
        return Create(*entry.Value(), request, _root);
    }
    // A view directly below the root has depth 1. With maxDepth 8, a screen can carry a chain of
    // seven popups, and an eighth is refused because its origin has depth 8.
    if (DepthOf(origin) >= _options.maxDepth)
        return Done::Failure({NavigationErrorCode::DepthLimitExceeded, request.id});
    if (!_options.allowsDuplicates && !entry.Value()->allowsDuplicates &&
        std::ranges::any_of(origin.children, [&](const auto& child) { return child->id == request.id; }))
        return Done::Failure({NavigationErrorCode::DuplicateIgnored, request.id});
    return Create(*entry.Value(), request, origin);
}

// The view is instantiated inactive. Its scope injects and activates it before the presenter is initialised.
Done NavigationTree::Create(const ViewEntry& entry, NavigationRequest& request, Node& parent) {
    SceneObject* const layer = FindLayer(entry.layer);
    if (!layer) return Done::Failure({NavigationErrorCode::UnknownLayer, std::string(EnumName(entry.layer))});
    const ViewVariant* const forced = entry.TryGetVariant(request.variantKey);
    const ViewVariant& variant = forced ? *forced : _variants.Select(entry);

    Scope& above = parent.services ? *parent.services : _scope;
    SceneObject& view = Instantiate(variant.view, *layer, {.active = false});
    if (_reporter) _reporter->Exposed(entry.id, variant.key);
    auto& behaviour = view.Add<ViewBehaviour>();
    const NodeHandle handle{++_lastId};
    auto node = std::make_unique<Node>();
    node->handle = handle;
    node->parent = &parent;
    node->id = entry.id;
    node->kind = entry.kind;
    node->view = view;
    node->closed = request.closed;
    // Captures the handle and not the node, so a request that is deferred until the view is gone
    // finds nothing and fails as StaleNode.
    node->closing = behaviour.OnCloseAsked.Subscribe([this, handle] { OnCloseAsked(handle); });

    std::shared_ptr<Scope> held;  // the view's components refer to services until it is destroyed
    const auto fail = [&](NavigationErrorCode code) {
        // Comes first, because destroying the view raises OnCloseAsked, and listeners would get a
        // handle that was never registered.
        node->closing = {};
        node->services.reset();
        view.Destroy();
        return Done::Failure({code, entry.id});
    };
    const bool isBuilt = Guarded("Navigation", [&] {
        node->services = Scope::Build(entry.id, &above, [&](ContainerBuilder& services) {
            services.AddExisting(behaviour);
            services.Add<Navigation>(handle);
            services.OnBuilt([&](Resolver& from) {
                // Taken before the injection, so the services also outlive the view if a later
                // step of the build throws and node->services stays empty.
                held = from.Get<Scope>().shared_from_this();
                view.Inject(from);
                view.SetActive(true);
            });
            services.Add<ViewFlowDispatcher>();
            if (variant.install) variant.install(services);
            if (request.given) request.given(services);  // overrides the example of the entry
        });
    });
    if (!isBuilt) return fail(NavigationErrorCode::ScopeBuildFailed);
    if (node->services->Own<IPresenter>().empty()) return fail(NavigationErrorCode::PresenterMissing);

    for (IViewTransition* transition : view.FindAllBelow<IViewTransition>()) transition->PlayIn();
    // The checks that can refuse the view lie above this line. Until here, a request with this
    // handle as its origin fails as StaleNode.
    _nodes[handle] = node.get();
    if (entry.kind == ViewKind::Screen) _activeScreen = node.get();
    parent.children.push_back(std::move(node));
    OnOpened(entry.id);
    return Done::Success();
}

Done NavigationTree::CloseAsAsked(Node& node) {
    if (&node == &_root) return Done::Failure({NavigationErrorCode::StaleNode, {}});
    Close(node);
    return Done::Success();
}

// Closes the newest descendants first. Each call takes its node out of the parent's children,
// which is what ends the loop.
void NavigationTree::Close(Node& node) {
    while (!node.children.empty()) Close(*node.children.back());
    if (&node == _activeScreen) _activeScreen = nullptr;
    _nodes.erase(node.handle);
    // Otherwise the destruction of the view would ask to close it again.
    node.closing = {};
    const auto siblings = &node.parent->children;
    const auto place = std::ranges::find(*siblings, &node, &std::unique_ptr<Node>::get);
    // Keeps the node alive until the end of this method. Erasing its place alone would free it
    // while it is still used below.
    const std::unique_ptr<Node> closing = std::move(*place);
    siblings->erase(place);

    // Null if the scene is ending and the scope was already destroyed with that of the parent view.
    const std::shared_ptr<Scope> services = closing->services.get_deleter().scope.lock();
    closing->services.reset();
    if (closing->view) PlayOut(closing->view, services).Forget();
    // Completes without waiting for the transitions, and last, so that whoever continues finds the
    // node already gone from the tree.
    if (closing->closed) closing->closed->Complete();
}

// Keeps the services in memory, because the view's components refer to them until it is destroyed.
Task<> NavigationTree::PlayOut(Ref<SceneObject> view, std::shared_ptr<Scope> services) {
    // Destroys the view even if a transition fails. Otherwise it would keep blocking touches.
    struct End {
        Ref<SceneObject> view;
        ~End() {
            if (view) view->Destroy();
        }
    };
    // Lives in the coroutine's frame, so its destructor runs after the wait below, whether that
    // ends normally or with an exception.
    const End end{view};
    if (auto* group = view->Find<OpacityGroup>())
        group->SetInteractable(false);
    else
        view->Add<OpacityGroup>({.isInteractable = false});
    std::vector<AnyTask> ways;
    for (IViewTransition* transition : view->FindAllBelow<IViewTransition>())
        ways.push_back(transition->PlayOut());
    if (!ways.empty()) co_await All(std::move(ways));
}

void NavigationTree::Prepare(const std::string& viewId) {
    const auto entry = _catalog.Resolve(viewId);
    SceneObject* const layer = entry ? FindLayer(entry.Value()->layer) : nullptr;
    if (layer) Canvas::Prepare(_variants.Select(*entry.Value()).view, *layer, &_scope);
}

std::optional<NodeHandle> NavigationTree::TryGetActiveScreen() const {
    return _activeScreen ? std::optional(_activeScreen->handle) : std::nullopt;
}

// Handles are ordered by id, and ids rise with each opened view. After #3.0, a popup #5.0 counts
// and #2.0 doesn't, whichever view it was opened from.
bool NavigationTree::HasPopup(NodeHandle since) const {
    return std::ranges::any_of(_nodes, [since](const auto& each) {
        return each.second->kind == ViewKind::Popup && each.first > since;
    });
}

bool NavigationTree::IsOpen(std::string_view viewId) const {
    return std::ranges::any_of(_nodes, [&](const auto& each) { return each.second->id == viewId; });
}

// The canvas of a layer is created lazily, with its first view.
SceneObject* NavigationTree::FindLayer(ViewLayer layer) {
    if (!_options.layerRoot) return nullptr;
    const std::string name(EnumName(layer));
    if (SceneObject* found = _options.layerRoot->FindChild(name)) return found;
    SceneObject& made = _options.layerRoot->AddChild(name);
    made.Add<Canvas>({.order = int(layer)});
    // Keeps the canvases in layer order, because searches for the topmost object take the last one found.
    for (const auto& [above, nameAbove] : EnumNames<ViewLayer>)
        if (SceneObject* const found = above > layer ? _options.layerRoot->FindChild(nameAbove) : nullptr)
            found->MoveToLast();
    return &made;
}

std::string NavigationNodeInfo::ToString() const {
    return fmt::format("{:{}}{}{} ({}){}", "", 2 * depth, depth > 0 ? "└ " : "", id, EnumName(kind),
                       isActiveScreen ? "  [active screen]" : "");
}

// Counts the root as 0 and its children as 1, whereas the depth in Snapshot starts with 0 at those
// children.
int NavigationTree::DepthOf(const Node& node) {
    return node.parent ? DepthOf(*node.parent) + 1 : 0;
}

std::vector<NavigationNodeInfo> NavigationTree::Snapshot() const {
    std::vector<NavigationNodeInfo> nodes;
    List(_root, 0, nodes);
    return nodes;
}

void NavigationTree::List(const Node& below, int depth, std::vector<NavigationNodeInfo>& nodes) const {
    for (const auto& node : below.children) {
        nodes.push_back({node->id, node->kind, depth, node.get() == _activeScreen, int(node->children.size()),
                         node->handle});
        List(*node, depth + 1, nodes);
    }
}

void NavigationTree::Dispose() {
    // Set before the loop, so that a request made while views are closing can't add children to
    // the tree.
    _isDisposed = true;
    while (!_root.children.empty()) Close(*_root.children.back());
}
