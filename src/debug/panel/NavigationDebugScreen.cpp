/*
 * Lists the open views as a tree and the catalog of views that can be opened, both read from the
 * NavigationInspector. The constructor lays out empty areas, Inject supplies the inspector, and
 * Refresh then fills them and keeps them current. Tapping a tree row sets _place, which the
 * catalog's buttons read when they are pressed to decide where the view opens. Tree and catalog
 * are rebuilt separately, and only when something they show has changed.
 */
#include "debug/panel/NavigationDebugScreen.h"

#include "debug/controls/DebugKit.h"
#include "debug/panel/DebugScreenController.h"
#include "engine/container/Resolver.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UIText.h"

#include <algorithm>

constexpr float RowHeight = 30, RowMargin = 8, StepOfDepth = 14, PillGap = 7;

constexpr Color ScreenTint{0.55f, 0.75f, 1, 1}, PopupTint{0.8f, 0.65f, 1, 1}, LiveTint{0.5f, 0.88f, 0.63f, 1};

static Color TintOf(ViewKind kind) {
    return kind == ViewKind::Screen ? ScreenTint : PopupTint;
}

static void AddHeading(SceneObject& column, std::string text) {
    UIRect::Settings place = DebugKit::Across(34);
    place.position.y = -4;
    DebugKit::AddText(column, std::move(text), 12, DebugKit::Muted, place);
}

static SceneObject& AddCard(SceneObject& column) {
    return DebugKit::AddCard(column, {.fill = DebugKit::Surface, .edge = DebugKit::Line, .corner = 10},
                             {8, 8}, 3);
}

// Text in the full tint on a faint fill of the same color.
static void AddPill(SceneObject& row, std::string text, Color tint) {
    DebugKit::AddLabel(
        row, std::move(text),
        {.textSize = 9, .tint = tint, .margin{6, 2}, .box{.fill = WithAlpha(tint, 0.16f), .corner = 5}});
}

static const DebugTab<NavigationDebugScreen> tab;

// Leaves the texts, the tree and the catalog empty, as the inspector isn't known yet. The first
// Refresh fills them.
NavigationDebugScreen::NavigationDebugScreen() {
    SceneObject& page = Object();
    AddHeading(page, "Live tree");
    _summary = DebugKit::AddText(page, "", 11, DebugKit::Muted, DebugKit::Across(22));
    _treeRows = AddCard(page);
    AddHeading(page, "Open under");
    _target = DebugKit::AddText(AddCard(page), "", 12);
    AddHeading(page, "Catalog");
    _catalog = DebugKit::AddColumn(page, 6);
}

// Must run before the first Refresh, which uses the inspector without a check.
void NavigationDebugScreen::Inject(Resolver& from) {
    _inspector = &from.Get<NavigationInspector>();
}

void NavigationDebugScreen::Refresh() {
    auto tree = _inspector->Snapshot();
    Place place = _place;
    // If the chosen node has been closed, the choice falls back to the default place. The root is
    // exempt, because it has a row of its own and isn't looked for among the views. The change is
    // made on a copy, so that the comparison with _place below notices it.
    if (place.node && place.node != NavigationTree::Root &&
        !std::ranges::count(tree, place.node, &NavigationNodeInfo::node))
        place = {};
    // Rebuilt only on changes, as new rows would lose a touch in progress.
    if (tree != _tree || place != _place || _treeRows->ChildCount() == 0) {
        // The check for missing rows above matters at the first call: with nothing open, tree and
        // place equal their initial values, yet the root row has to appear.
        _tree = std::move(tree);
        _place = std::move(place);
        ShowTree();
    }
    // An empty optional is unequal to any number, so the catalog is also built the first time,
    // even with no entries.
    if (_shownEntries != _inspector->Entries().size()) ShowCatalog();
}

// Builds all rows from _tree and _place, so it has to run again whenever one of them changes. The
// root row is always there, which keeps ChildCount above 0.
void NavigationDebugScreen::ShowTree() {
    _treeRows->DestroyChildren();
    AddTreeRow({NavigationTree::Root, "root"}, nullptr);
    for (const NavigationNodeInfo& view : _tree) AddTreeRow({view.node, view.id}, &view);

    // What isn't a screen counts as a popup: 5 views with 2 screens give "2 screen · 3 popup".
    const auto screens = std::ranges::count(_tree, ViewKind::Screen, &NavigationNodeInfo::kind);
    _summary->SetText(_tree.empty() ? "nothing open"
                                    : fmt::format("{} screen · {} popup — tap a node to open beneath it",
                                                  screens, std::ssize(_tree) - screens));
    _target->SetText("popups open under  " + _place.name + (_place.node ? "" : "  (default)"));
}

// view is null for the root row, which then has no pills, child count or indent.
void NavigationDebugScreen::AddTreeRow(const Place& place, const NavigationNodeInfo* view) {
    const bool isChosen = place == _place;
    SceneObject& row = _treeRows->AddChild(place.name);
    row.Add<UIRect>(DebugKit::Across(RowHeight));
    row.Add<DebugBox>({.fill = isChosen ? WithAlpha(DebugKit::Accent, 0.16f) : DebugKit::SurfaceStrong,
                       .edge = isChosen ? DebugKit::Accent : Color(0)});
    // Copies the place, as the caller's is a temporary. ShowTree moves the highlight at once, and
    // Refresh then takes in views that opened or closed since the last snapshot.
    row.Add<Button>({.pressedScale = 1})
        .OnClicked
        .Subscribe([this, place] {
            _place = place;
            ShowTree();
            Refresh();
        })
        .KeepForever();

    // The row has two lists, one growing from the left with the kind and one held at the right
    // edge with the state. The name gets the room between them.
    auto& before = *DebugKit::AddRow(row, RowHeight, PillGap).Find<UIList>();
    auto& after = *DebugKit::AddRow(row, RowHeight, PillGap).Find<UIList>();
    after.SetAnchors({1, 0.5f}, {1, 0.5f});
    after.SetPivot({1, 0.5f});
    after.SetPosition({-RowMargin, 0});
    float left = RowMargin;
    if (view) {
        AddPill(before.Object(), view->kind == ViewKind::Screen ? "SCREEN" : "POPUP", TintOf(view->kind));
        if (view->isActiveScreen) AddPill(after.Object(), "ACTIVE", LiveTint);
        if (view->childCount > 0)
            DebugKit::AddText(after.Object(), fmt::format("{} child", view->childCount), 11, DebugKit::Muted);
        // Views at depth 0 are already one step in from the root: 8 + 14 = 22. At depth 1 it is 8
        // + 28 = 36.
        left += StepOfDepth * float(view->depth + 1);
        before.SetPosition({left, 0});
        left += before.WantedSize().x + PillGap;
    }
    // Measured after the pills and the child count were added, as they determine the width.
    const float right = RowMargin + after.WantedSize().x;
    // The text is stretched over the row, narrowed by both sides and shifted by half their
    // difference. With left 93 and right 48 in a row 300 wide, it is 159 wide and shifted by 22.5,
    // so it reaches from 93 to 252.
    DebugKit::AddText(
        row, place.name, 13, White,
        {.anchorMin{0}, .anchorMax{1}, .position{(left - right) / 2, 0}, .size{-left - right, 0}});
}

// Also called after a variant is chosen, to redraw the chips. Storing the count first keeps
// Refresh from building the catalog again until the number of entries changes.
void NavigationDebugScreen::ShowCatalog() {
    _shownEntries = _inspector->Entries().size();
    _catalog->DestroyChildren();
    if (_shownEntries == 0) DebugKit::AddText(*_catalog, "no catalog attached", 12, DebugKit::Muted);
    AddSection(ViewKind::Screen);
    AddSection(ViewKind::Popup);
}

void NavigationDebugScreen::AddSection(ViewKind kind) {
    const Color tint = TintOf(kind);
    const bool isScreens = kind == ViewKind::Screen;
    bool hasHeader = false;
    for (const ViewEntry& entry : _inspector->Entries()) {
        if (entry.kind != kind) continue;
        // True only at the first entry of this kind, so a kind without entries gets no header.
        if (!std::exchange(hasHeader, true)) {
            SceneObject& header = DebugKit::AddRow(*_catalog, 26, PillGap);
            AddPill(header, isScreens ? "SCREENS" : "POPUPS", tint);
            DebugKit::AddText(header,
                              isScreens ? "replaces the active screen" : "opens under the selected node", 11,
                              DebugKit::Muted);
        }
        SceneObject& card = DebugKit::AddCard(
            *_catalog, {.fill = DebugKit::Surface, .edge = DebugKit::Line, .corner = 9}, {10, 8}, 5);
        // The id is copied because the button outlives this loop. _place is read at the press, so
        // a node chosen after the catalog was built counts. An empty node stands for the default
        // place.
        const auto open = [this, id = entry.id] {
            _inspector->Open(id, _place.node);
            Object().FindAbove<DebugScreenController>()->Hide();  // it would cover the view
        };
        DebugKit::AddButton(
            card, entry.id, open,
            {.box{.fill = WithAlpha(tint, 0.2f), .edge = WithAlpha(tint, 0.55f)}, .isWide = true});
        // With a single variant there is nothing to choose.
        if (entry.variants.size() > 1) AddVariants(card, entry, tint);
    }
}

// Adds one chip for each variant and one before them for no pin. A press changes the pin in the
// inspector, not in this screen.
void NavigationDebugScreen::AddVariants(SceneObject& card, const ViewEntry& entry, Color tint) {
    const std::optional<std::string> pinned = _inspector->TryGetPinnedVariant(entry.id);
    SceneObject& chips = DebugKit::AddRow(card, 22, 6);
    const auto add = [&](const std::string& caption, std::optional<std::string> key) {
        // The "remote" chip has an empty key, which equals pinned when nothing is pinned. With "b"
        // pinned among "a" and "b", only the last of the three chips is highlighted.
        const bool isChosen = key == pinned;
        const auto choose = [this, id = entry.id, key] {
            key ? _inspector->PinVariant(id, *key) : _inspector->UnpinVariant(id);
            // The highlight is set while building, and Refresh wouldn't notice a new pin, as the
            // number of entries stays the same.
            ShowCatalog();
        };
        DebugKit::AddButton(chips, caption, choose,
                            {.textSize = 11,
                             .tint = isChosen ? White : tint,
                             .margin{10, 4},
                             .box{.fill = isChosen ? WithAlpha(tint, 0.35f) : DebugKit::SurfaceStrong,
                                  .edge = isChosen ? tint : DebugKit::Line}});
    };
    add("remote", std::nullopt);
    for (const ViewVariant& variant : entry.variants) add(variant.key, variant.key);
}
