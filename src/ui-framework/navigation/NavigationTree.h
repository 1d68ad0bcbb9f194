#pragma once

#include "engine/container/Container.h"
#include "engine/core/Task.h"
#include "engine/scene/Ref.h"
#include "framework/Result.h"
#include "ui-framework/navigation/NavigationError.h"
#include "ui-framework/navigation/ViewEntry.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class ViewVariantSelector;

// An opened view. Numbers are never used again, so a request from a view that has closed meets nobody.
using ViewNodeId = int;

// A wish to open or close something. `origin` is the view that it comes from: a popup opens above it.
struct NavigationRequest {
    enum class Kind { Screen, Popup, Close };

    Kind kind;
    std::string id;  // of the view to open
    ViewNodeId origin = 0;
    std::string variantKey;  // this variant, whatever the selector says
    Scope::Install given;    // what this showing is about
    std::optional<Completion<>> closed = std::nullopt;
};

struct NavigationOptions {
    Ref<SceneObject> layerRoot;  // gets a canvas for every layer that is used
    int maxDepth = 8;
    bool allowsDuplicates = false;  // a popup may open again where it is open already
};

// One opened view as developers' tools list it.
struct NavigationNodeInfo {
    std::string id;
    ViewKind kind;
    int depth;  // 0 for what lies below no other
    bool isActiveScreen;
    int childCount;
    ViewNodeId node;

    bool operator==(const NavigationNodeInfo&) const = default;
};

// What is open: one screen at most, and popups above it or above each other. Closing one closes all that was
// opened from it.
class NavigationTree final : public IDisposable, public Kept {
public:
    static constexpr ViewNodeId Root = 0;

    NavigationTree(NavigationOptions options, ViewCatalog& catalog, ViewVariantSelector& variants,
                   Scope& scope);

    Result<NavigationError> Execute(NavigationRequest request);
    std::optional<ViewNodeId> ActiveScreen() const;
    // Gets art and letters of a view ready that may be opened soon.
    void Prepare(const std::string& viewId);
    bool IsOpen(std::string_view viewId) const;
    std::vector<NavigationNodeInfo> Snapshot() const;

    // Views ask to be closed from inside their own calls; whoever listens closes them later.
    Event<ViewNodeId> OnCloseAsked;
    Event<const std::string&> OnOpened;  // the view's id

    void Dispose() override;

private:
    struct Node {
        ViewNodeId number = Root;
        Node* parent = nullptr;
        std::vector<std::unique_ptr<Node>> children;
        std::string id;
        ViewKind kind = ViewKind::Screen;
        Scope::Owner services;
        Ref<SceneObject> view;
        Subscription closing;
        std::optional<Completion<>> closed;
    };

    Result<NavigationError> Open(NavigationRequest& request, Node& origin);
    Result<NavigationError> Create(const ViewEntry& entry, NavigationRequest& request, Node& parent);
    Result<NavigationError> CloseAsAsked(Node& node);
    void Close(Node& node);
    Task<> PlayOut(Ref<SceneObject> view, std::shared_ptr<Scope> services);
    SceneObject* FindLayer(ViewLayer layer);
    static int DepthOf(const Node& node);
    void List(const Node& below, int depth, std::vector<NavigationNodeInfo>& nodes) const;

    NavigationOptions _options;
    ViewCatalog& _catalog;
    ViewVariantSelector& _variants;
    Scope& _scope;
    Node _root;
    std::map<ViewNodeId, Node*> _nodes;
    Node* _activeScreen = nullptr;
    ViewNodeId _lastNumber = Root;
    bool _isDisposed = false;
};
