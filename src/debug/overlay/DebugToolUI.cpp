/*
 * Builds the debug overlay from a panel with tabs, which starts hidden, and a small floating
 * button that opens it. OnCreate makes the panel, fills it through BuildUI with the tools that the
 * DebugPages configure, then adds the button. Opening and closing go through SetOverlayVisible,
 * which switches the panel's object on and off, so the built tools are kept while it is hidden.
 */
#include "debug/overlay/DebugToolUI.h"

#include "debug/DebugRoot.h"
#include "debug/controls/DebugKit.h"
#include "debug/controls/TabView.h"
#include "debug/overlay/DebugDraggableUI.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "debug/overlay/FrameRateMonitor.h"
#include "engine/core/Log.h"
#include "engine/device/Keyboard.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"
#include "ui-framework/ViewLayer.h"
#include "ui-framework/kit/Kit.h"

#include <map>

constexpr std::string_view ToggleKey = "F1";
constexpr float HeaderHeight = 48, SideMargin = 10, ActivatorSize = 40;

// Can be called repeatedly: an overlay that is already below the lasting object is kept.
void AddDebugOverlay() {
    SceneObject& lasting = Scenes::Get().Lasting();
    if (!lasting.FindBelow<DebugToolUI>(true))
        AddDebugRoot(lasting, "DebugToolUI", int(ViewLayer::Debug)).Add<DebugToolUI>();
}

// The panel must come first, as BuildUI puts the tabs into it.
void DebugToolUI::OnCreate() {
    AddPanel();
    BuildUI();
    AddActivator();
}

void DebugToolUI::AddPanel() {
    SceneObject& panel = Object().AddChild("Panel");
    _panel = panel;
    panel.SetActive(false);
    panel.Add<UIRect>(UIRect::Settings::Filling());
    panel.Add<DebugBox>({.fill = DebugKit::Ground});
    SceneObject& header = panel.AddChild("Header");
    // Spans the top edge of the panel. The negative width is relative to the anchors and leaves a
    // margin of 10 on both sides.
    header.Add<UIRect>(
        {.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}, .size{-2 * SideMargin, HeaderHeight}});
    DebugKit::AddText(header, "Debug tools", 16, White, UIRect::Settings::Filling());
    Button& close = DebugKit::AddButton(header, "Close", [this] { SetOverlayVisible(false); });
    auto* const place = close.Object().Find<UIRect>();
    place->SetAnchors({1, 0.5f}, {1, 0.5f});
    place->SetPivot({1, 0.5f});
}

// Runs all page configurations again, so toggles, fields and dropdowns start from the values their
// pages give at that moment.
void DebugToolUI::BuildUI() {
    const auto groups = DebugPage::ConfigureAll().Groups();
    if (groups.empty())
        Log::Message(
            "[DebugToolBootstrap] No concrete bootstrap class found. "
            "Add a static DebugPage in your project.");
    // Without this, a second build would put its tabs over the former ones.
    if (_tabs) _tabs->Destroy();
    // Fills the panel from the bottom and leaves the header free: a panel 800 high gets tabs 752
    // high.
    TabView& tabs =
        TabView::Add(*_panel, {.anchorMin{0}, .anchorMax{1}, .pivot{0.5f, 0}, .size{0, -HeaderHeight}});
    _tabs = tabs.Object();
    std::map<std::string, SceneObject*> pages;
    for (const auto& group : groups) {
        const std::string tab = group.tab.empty() ? "Default" : group.tab;
        // A new tab gets a null entry in the map, so its first group creates the page and later
        // groups of that tab are appended to the same column. Groups without a tab share the page
        // of a tab that is named "Default".
        SceneObject*& page = pages[tab];
        if (!page) page = &DebugKit::AddColumn(tabs.AddPage(tab), 8, 0, 4);
        if (!group.name.empty())
            DebugKit::AddText(*page, group.name, 14, DebugKit::Muted, DebugKit::Across(30));
        for (const auto& add : group.tools) add(*page);
    }
}

void DebugToolUI::AddActivator() {
    SceneObject& activator = Object().AddChild("Activator");
    _activator = activator;
    activator.Add<UIRect>(
        {.anchorMin{0}, .anchorMax{0}, .position{28, 90}, .size = glm::vec2(ActivatorSize)});
    // A corner of half the size makes the square a circle.
    activator.Add<DebugBox>({.fill = WithAlpha(DebugKit::Ground, 0.6f),
                             .edge = WithAlpha(White, 0.4f),
                             .corner = ActivatorSize / 2});
    const auto addText = [&](float size, float y) {
        return Kit::AddText(activator, {}, {.size = size, .tint = White},
                            {.position{0, y}, .size{ActivatorSize, 20}});
    };
    addText(12, 10)->SetText(std::string(ToggleKey));
    // FrameRateMonitor writes to the UIText of its own object, so it goes on the text and not on
    // the button.
    addText(7, -6)->Object().Add<FrameRateMonitor>();
    // Has no key of its own, so the position is stored under the name "Activator". The position
    // given above applies until one is restored.
    activator.Add<DebugDraggableUI>();
    Listen(activator.Add<Button>().OnClicked, [this] { SetOverlayVisible(true); });
}

bool DebugToolUI::IsOverlayVisible() const {
    return _panel->IsSwitchedOn();
}

// Unless affectActivator is set, the floating button is left as it is.
void DebugToolUI::SetOverlayVisible(bool isVisible, bool affectActivator) {
    _panel->SetActive(isVisible);
    if (affectActivator) _activator->SetActive(!isVisible);
}

// Runs on the overlay's own object, not on the panel, so the key also works while the panel is
// hidden.
void DebugToolUI::OnUpdate() {
    if (Keyboard::Get().WasPressed(ToggleKey)) SetOverlayVisible(!IsOverlayVisible());
}
