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

class IViewExperimentReporter;
class ViewVariantSelector;

// Identifies an opened view. Ids are never reused, so late requests of a closed view can't reach another.
struct NodeHandle {
    int id = 0, generation = 0;

    auto operator<=>(const NodeHandle&) const = default;
    std::string ToString() const { return fmt::format("#{}.{}", id, generation); }
};

enum class NavigationRequestKind { Screen, Popup, Close };

// A request to open or close a view. `origin` is the view that sent it; a popup opens above it.
struct NavigationRequest {
    NavigationRequestKind kind;
    std::string id;  // of the view to open
    NodeHandle origin = {};
    std::string variantKey;  // overrides the selected variant
    Scope::Install given;    // data for the view
    std::optional<Completion<>> closed = std::nullopt;
};

struct NavigationOptions {
    Ref<SceneObject> layerRoot;  // gets a canvas for every layer that is used
    int maxDepth = 8;
    bool allowsDuplicates = false;  // allows a popup to open twice above the same view
};

// An opened view, for developer tools.
struct NavigationNodeInfo {
    std::string id;
    ViewKind kind;
    int depth;  // 0 for views without a parent
    bool isActiveScreen;
    int childCount;
    NodeHandle node;

    std::string ToString() const;
    bool operator==(const NavigationNodeInfo&) const = default;
};

// The open views: at most one screen, and popups above it or above each other. Closing a view also closes
// everything that was opened from it.
class NavigationTree final : public IDisposable, public Kept {
public:
    static constexpr NodeHandle Root{};

    NavigationTree(NavigationOptions options, NavigationCatalog& catalog, ViewVariantSelector& variants,
                   IViewExperimentReporter* reporter, Scope& scope);

    Result<NavigationError> Execute(NavigationRequest request);
    std::optional<NodeHandle> TryGetActiveScreen() const;
    // Preloads the art and glyphs of a view that may be opened soon.
    void Prepare(const std::string& viewId);
    bool IsOpen(std::string_view viewId) const;
    // Only counts popups that were opened after this view.
    bool HasPopup(NodeHandle since = Root) const;
    std::vector<NavigationNodeInfo> Snapshot() const;

    // Raised within a call of the view itself, so listeners have to defer closing it.
    Event<NodeHandle> OnCloseAsked;
    Event<const std::string&> OnOpened;  // the view's id

    void Dispose() override;

private:
    struct Node {
        NodeHandle handle = Root;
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
    NavigationCatalog& _catalog;
    ViewVariantSelector& _variants;
    IViewExperimentReporter* _reporter;
    Scope& _scope;
    Node _root;
    std::map<NodeHandle, Node*> _nodes;
    Node* _activeScreen = nullptr;
    int _lastId = Root.id;
    bool _isDisposed = false;
};
