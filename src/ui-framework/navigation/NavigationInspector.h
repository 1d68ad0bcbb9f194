#pragma once

#include "engine/container/EntryPoints.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <optional>
#include <string>
#include <vector>

class NavigationDispatcher;

// Access to the navigation of the running scene for developer tools. Exists for the whole run; without a
// scene, it lists nothing and ignores requests.
class NavigationInspector {
public:
    std::vector<NavigationNodeInfo> Snapshot() const;
    const std::vector<ViewEntry>& Entries() const;

    // A popup opens above `parent`, by default above the active screen. Without a variant key, the pinned
    // variant is used.
    void Open(const std::string& id, std::optional<NodeHandle> parent = {}, std::string variantKey = {});

    // Stores which variant of a view Open() shows. The game itself always shows the player's variant.
    void PinVariant(const std::string& id, const std::string& key);
    void UnpinVariant(const std::string& id);
    std::optional<std::string> TryGetPinnedVariant(const std::string& id) const;

private:
    friend class InspectedNavigation;
    const ViewEntry* FindEntry(const std::string& id) const;

    class InspectedNavigation* _running = nullptr;
};

// Registers its scene's navigation with the inspector, if there is one.
class InspectedNavigation final : public IInitializable, public IDisposable {
public:
    InspectedNavigation(NavigationInspector* inspector, NavigationCatalog& catalog, NavigationTree& tree,
                        NavigationDispatcher& dispatcher)
        : catalog(catalog), tree(tree), dispatcher(dispatcher), _inspector(inspector) {}

    void Initialize() override;
    void Dispose() override;

    NavigationCatalog& catalog;
    NavigationTree& tree;
    NavigationDispatcher& dispatcher;

private:
    NavigationInspector* _inspector;
};
