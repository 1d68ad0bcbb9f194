#include "debug/overlay/DebugDraggableUI.h"

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <cstdio>

std::string DebugDraggableUI::StoredKey() const {
    return "Debug_" + Object().Name();
}

// A position stored for another screen size is ignored.
void DebugDraggableUI::OnCreate() {
    glm::vec2 place{0}, screen{0};
    const std::string stored = Preferences::Get().GetText(StoredKey());
    if (std::sscanf(stored.c_str(), "%f|%f|%f|%f", &place.x, &place.y, &screen.x, &screen.y) == 4 &&
        screen == Device::Get().ScreenSize())
        Object().Find<UIRect>()->SetPosition(place);
}

void DebugDraggableUI::OnPull(glm::vec2 way) {
    auto* const rect = Object().Find<UIRect>();
    rect->SetPosition(rect->Position() + way / Object().Parent()->WorldScale());
}

void DebugDraggableUI::OnLetGo() {
    const glm::vec2 place = Object().Find<UIRect>()->Position(), screen = Device::Get().ScreenSize();
    Preferences::Get().SetText(StoredKey(),
                               fmt::format("{}|{}|{}|{}", place.x, place.y, int(screen.x), int(screen.y)));
}
