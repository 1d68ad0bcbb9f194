#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"
#include "shelf/graphics/HorizontalCapsuleProgressGraphic.h"

#include <algorithm>

// The filling of a progress bar, whatever it is made of.
class ICollectEventProgressFill {
public:
    virtual ~ICollectEventProgressFill() = default;
    virtual void SetProgress(float ratio) = 0;  // from 0 to 1
};

// Fills a capsule that is drawn without sprites.
class CapsuleProgressFill final : public Component, public ICollectEventProgressFill {
public:
    struct Settings {
        Ref<HorizontalCapsuleProgressGraphic> graphic;
    };
    explicit CapsuleProgressFill(Settings settings) : _settings(std::move(settings)) {}

    void SetProgress(float ratio) override { _settings.graphic->SetProgress(ratio); }

private:
    Settings _settings;
};

// Widens a rectangle up to the width of its parent. A sliced sprite keeps its round ends, for which it needs
// a least width.
class SlicedWidthProgressFill final : public Component, public ICollectEventProgressFill {
public:
    struct Settings {
        Ref<UIRect> fill;  // anchored to a point
        float minWidth = 24;
    };
    explicit SlicedWidthProgressFill(Settings settings) : _settings(std::move(settings)) {}

    void SetProgress(float ratio) override {
        UIRect& fill = *_settings.fill;
        const float whole = fill.Object().Parent()->FindAbove<UIRect>()->Size().x;
        const float width = std::max(std::clamp(ratio, 0.0f, 1.0f) * whole, _settings.minWidth);
        fill.SetSize({ratio > 0 ? width : 0, fill.GetSettings().size.y});
    }

private:
    Settings _settings;
};
