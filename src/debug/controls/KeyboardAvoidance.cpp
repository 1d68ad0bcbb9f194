/*
 * Compares the keyboard with the spacer on each update and acts only when they differ. It needs a
 * UIScroll on its own object, with the contents as first child.
 */
#include "debug/controls/KeyboardAvoidance.h"

#include "debug/controls/DebugKit.h"
#include "engine/device/Keyboard.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIScroll.h"

// Estimated share of the screen, as devices don't report the keyboard's height.
constexpr float HeightOfKeyboard = 0.45f;

void KeyboardAvoidance::OnUpdate() {
    const bool isCovered = Keyboard::Get().IsOnScreen();
    if (isCovered == bool(_room)) return;
    auto& scroll = *Object().Find<UIScroll>();
    const float height = scroll.Size().y * HeightOfKeyboard;
    if (isCovered) {
        _room = Object().Child(0).AddChild("Keyboard");
        _room->Add<UIRect>(DebugKit::Across(height));
    } else {
        _room->Destroy();
    }
    // The contents need their new height before the offset moves by the same amount.
    Canvas::LayOutAll();
    scroll.SetOffset(scroll.Offset() + (isCovered ? height : -height));
}
