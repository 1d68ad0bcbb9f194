#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "ui-framework/navigation/NavigationInspector.h"

class DebugScreenController;
class UIText;

// Shows the tree of open views and opens any other view. Popups open below the selected one.
class NavigationDebugScreen final : public Component {
public:
    struct Settings {
        Ref<DebugScreenController> panel;  // hidden when a view is opened, so that the view is visible
    };
    explicit NavigationDebugScreen(Settings settings);

    void Inject(Resolver& from) override;
    void OnEnable() override { Refresh(); }
    void OnUpdate() override;

private:
    // The parent of newly opened popups.
    struct Place {
        std::optional<NodeHandle> node;
        std::string name = "the active screen";
        bool operator==(const Place&) const = default;
    };

    void Refresh();
    void ShowTree();
    void AddTreeRow(const Place& place, const NavigationNodeInfo* view);
    void ShowCatalog();
    void AddSection(ViewKind kind);
    void AddVariants(SceneObject& card, const ViewEntry& entry, Color tint);

    Ref<DebugScreenController> _panel;
    NavigationInspector* _inspector = nullptr;
    Ref<UIText> _summary, _target;
    Ref<SceneObject> _treeRows, _catalog;
    std::vector<NavigationNodeInfo> _tree;
    Place _place;
    std::optional<std::size_t> _shownEntries;  // reset to rebuild the catalogue
    double _refreshedAt = 0;
};
