#pragma once

#include "debug/panel/IDebugScreen.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "ui-framework/navigation/NavigationInspector.h"

class UIText;

// Shows the tree of open views and opens any other view. Popups open below the selected one.
class NavigationDebugScreen final : public Component, public IDebugScreen, public IRefreshableDebugScreen {
public:
    NavigationDebugScreen();

    std::string DisplayName() const override { return "Navigation"; }
    SceneObject& Root() const override { return Object(); }
    void Refresh() override;

    void Inject(Resolver& from) override;

private:
    // The parent of newly opened popups.
    struct Place {
        std::optional<NodeHandle> node;
        std::string name = "the active screen";
        bool operator==(const Place&) const = default;
    };

    void ShowTree();
    void AddTreeRow(const Place& place, const NavigationNodeInfo* view);
    void ShowCatalog();
    void AddSection(ViewKind kind);
    void AddVariants(SceneObject& card, const ViewEntry& entry, Color tint);

    NavigationInspector* _inspector = nullptr;
    Ref<UIText> _summary, _target;
    Ref<SceneObject> _treeRows, _catalog;
    std::vector<NavigationNodeInfo> _tree;
    Place _place;
    std::optional<std::size_t> _shownEntries;  // reset to rebuild the catalogue
};
