#pragma once

#include "engine/container/EntryPoints.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <optional>
#include <string>
#include <vector>

class NavigationDispatcher;

// The navigation of the running scene as developers' tools see it. It lives for the whole run; while no scene
// with views runs, nothing is open and nothing can be opened.
class NavigationInspector {
public:
    std::vector<NavigationNodeInfo> Snapshot() const;
    const std::vector<ViewEntry>& Entries() const;

    // A popup opens above `parent`; when that is left open, above the screen.
    void Open(const std::string& id, std::optional<ViewNodeId> parent = {}, std::string variantKey = {});

    // Which variant a developer wants to see of a view; it lasts. Players don't get it.
    void PinVariant(const std::string& id, const std::string& key);
    void UnpinVariant(const std::string& id);
    std::optional<std::string> PinnedVariant(const std::string& id) const;

private:
    friend class InspectedNavigation;
    const ViewEntry* FindEntry(const std::string& id) const;

    class InspectedNavigation* _running = nullptr;
};

// Shows its scene's navigation to the inspector, where there is one.
class InspectedNavigation final : public IInitializable, public IDisposable {
public:
    InspectedNavigation(NavigationInspector* inspector, ViewCatalog& catalog, NavigationTree& tree,
                        NavigationDispatcher& dispatcher)
        : catalog(catalog), tree(tree), dispatcher(dispatcher), _inspector(inspector) {}

    void Initialize() override;
    void Dispose() override;

    ViewCatalog& catalog;
    NavigationTree& tree;
    NavigationDispatcher& dispatcher;

private:
    NavigationInspector* _inspector;
};
