#include "debug/panel/DebugScreenController.h"

#include "debug/DebugRoot.h"
#include "debug/controls/DebugKit.h"
#include "debug/controls/TabView.h"
#include "debug/panel/NavigationDebugScreen.h"
#include "engine/core/Strings.h"
#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

constexpr int PanelOrder = 10000;
constexpr float CloseSize = 40;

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
    ground.MoveToFirst();
    ground.Add<UIRect>(UIRect::Settings::Filling());
    ground.Add<Image>({.tint = DebugKit::Ground});

    _tabs = TabView::Add(root, UIRect::Settings::Filling());
    _tabs->AddPage("Navigation").Add<NavigationDebugScreen>({.panel = *this});

    SceneObject& close = root.AddChild("Close");
    close.Add<UIRect>({.anchorMin{1}, .anchorMax{1}, .pivot{1}, .size{CloseSize, CloseSize}});
    close.Add<Image>({.sprite = "hud/icon_close", .tint = DebugKit::Muted});
    Listen(close.Add<Button>().OnClicked, &DebugScreenController::Hide);
}

void DebugScreenController::Hide() {
    Object().SetActive(false);
}

void AddDebugPanel() {
    if (InLowerCase(Device::Get().GameName()).find("liveops") != std::string::npos)
        DebugScreenController::Show();
}
