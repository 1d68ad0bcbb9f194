/*
 * Compares the screen rectangle of its object's UIRect with the last one logged, late in each
 * update, and writes a message only when they differ.
 */
#pragma once

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

// Logs every change of the SafeArea on its object, in pixels.
class SafeAreaLog final : public Component {
public:
    void OnLateUpdate() override {
        const UIRect& area = *Object().Find<UIRect>();
        // The points are fractions of the rect, so (0, 0) and (1, 1) are opposite corners.
        const glm::vec2 corner = area.ScreenPoint({0, 0}), size = area.ScreenPoint({1, 1}) - corner;
        if (_last == Device::Area{corner, size}) return;
        _last = {corner, size};
        const glm::vec2 screen = Device::Get().ScreenSize();
        Log::Message("New safe area applied to {}: x={}, y={}, w={}, h={} on full extents w={}, h={}",
                     Object().Name(), corner.x, corner.y, size.x, size.y, screen.x, screen.y);
    }

private:
    Device::Area _last;
};
