/*
 * Builds the full-screen panel at the first Show, with one tab for each screen registered in
 * debugTabs. Hide and later calls of Show switch the same object off and on, so the screens keep
 * their state. A Refresher on each screen updates those with live data while they are visible.
 */
#include "debug/panel/DebugScreenController.h"

#include "debug/DebugRoot.h"
#include "debug/controls/DebugKit.h"
#include "debug/controls/TabView.h"
#include "debug/panel/IDebugScreen.h"
#include "engine/core/Clock.h"
#include "engine/core/Strings.h"
#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

constexpr int PanelOrder = 10000;
constexpr float CloseSize = 40;
constexpr double RefreshSeconds = 1;

namespace {
// Its callbacks only run while its tab is shown.
class Refresher final : public Component {
public:
    void OnEnable() override { Refresh(); }
    void OnUpdate() override {
        // Counts from the last refresh, including the one in OnEnable. Unscaled time keeps it
        // going while the game is paused by its time scale.
        if (Clock::Get().UnscaledTime() >= _refreshedAt + RefreshSeconds) Refresh();
    }

private:
    void Refresh() {
        _refreshedAt = Clock::Get().UnscaledTime();
        // Screens without live data don't implement the interface and are skipped.
        if (auto* const screen = Object().Find<IRefreshableDebugScreen>()) screen->Refresh();
    }

    double _refreshedAt = 0;
};
}  // namespace

// Also finds a panel that Hide has switched off, so no second one is made.
DebugScreenController& DebugScreenController::Show() {
    SceneObject& lasting = Scenes::Get().Lasting();
    auto* panel = lasting.FindBelow<DebugScreenController>(true);
    if (!panel) panel = &lasting.AddChild("DebugScreenController").Add<DebugScreenController>();
    panel->Object().SetActive(true);
    return *panel;
}

DebugScreenController::DebugScreenController() {
    SceneObject& root = AddDebugRoot(Object(), "Panel", PanelOrder);
    SceneObject& ground = Object().FindChild("Panel")->AddChild("Ground");
    // The ground must be the first child to lie behind the rest of the panel.
    ground.MoveToFirst();
    ground.Add<UIRect>(UIRect::Settings::Filling());
    ground.Add<Image>({.tint = DebugKit::Ground});

    _tabs = TabView::Add(root, UIRect::Settings::Filling(), CloseSize);
    for (const auto add : debugTabs) {
        // The screen is created in a temporary place, since its tab's name is known only from the
        // instance, and is then moved to the page.
        const IDebugScreen& screen = add(DebugKit::AddColumn(root));
        screen.Root().SetParent(_tabs->AddPage(screen.DisplayName()));
        // Added after the move, so that it is switched on and off with the tab's page.
        screen.Root().Add<Refresher>();
    }

    SceneObject& close = root.AddChild("Close");
    close.Add<UIRect>({.anchorMin{1}, .anchorMax{1}, .pivot{1}, .size{CloseSize, CloseSize}});
    close.Add<Image>({.sprite = "hud/icon_close", .tint = DebugKit::Muted});
    Listen(close.Add<Button>().OnClicked, &DebugScreenController::Hide);
}

void DebugScreenController::Hide() {
    Object().SetActive(false);
}

void AddDebugPanel() {
    // Letter case doesn't matter: "My LiveOps Game" matches.
    if (InLowerCase(Device::Get().GameName()).find("liveops") != std::string::npos)
        DebugScreenController::Show();
}
