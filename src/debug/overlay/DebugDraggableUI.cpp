/*
 * Moves the object's UIRect during a drag and writes its position together with the screen size
 * when the drag or touch ends. OnCreate reads this back, so it and Store must agree on the format,
 * x|y|width|height.
 */
#include "debug/overlay/DebugDraggableUI.h"

#include "engine/core/Strings.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

// Objects with the same name need different prefPositionKeys, or they share one stored position.
std::string DebugDraggableUI::StoredKey() const {
    return "Debug_" + (_settings.prefPositionKey.empty() ? Object().Name() : _settings.prefPositionKey);
}

// A position stored for another screen size is ignored.
void DebugDraggableUI::OnCreate() {
    const std::string stored = Preferences::Get().GetText(StoredKey());
    const auto parts = Split(stored, '|');
    if (parts.size() != 4) return;
    const auto x = TryParse<float>(parts[0]), y = TryParse<float>(parts[1]);
    const glm::ivec2 screen(Device::Get().ScreenSize());
    // A size that fails to parse compares unequal to the screen's, so the position is then ignored
    // too.
    if (x && y && TryParse<int>(parts[2]) == screen.x && TryParse<int>(parts[3]) == screen.y)
        Object().Find<UIRect>()->SetPosition({*x, *y});
}

// Positions are in the parent's units: at a parent scale of 2, a pull of 10 moves the rect by 5.
void DebugDraggableUI::OnPull(glm::vec2 way) {
    auto* const rect = Object().Find<UIRect>();
    rect->SetPosition(rect->Position() + way / Object().Parent()->WorldScale());
}

void DebugDraggableUI::Store() const {
    const glm::vec2 place = Object().Find<UIRect>()->Position(), screen = Device::Get().ScreenSize();
    Preferences::Get().SetText(StoredKey(),
                               fmt::format("{}|{}|{}|{}", place.x, place.y, int(screen.x), int(screen.y)));
}
