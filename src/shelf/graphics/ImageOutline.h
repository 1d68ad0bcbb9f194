/*
 * Keeps the outline fields in the effects of the UIGraphic on the same object in step with this
 * component. Enabling, disabling and both setters all end in Show, which reads the current
 * effects, replaces the outline colour and width and stores the result, so the graphic's other
 * effects survive.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIGraphic.h"

// Outlines the graphic of its object while enabled.
class ImageOutline final : public Component {
public:
    struct Settings {
        Color color{0, 0, 0, 1};
        float width = 4;  // in canvas units
    };
    explicit ImageOutline(Settings settings) : _settings(settings) {}

    Color OutlineColor() const { return _settings.color; }
    void SetOutlineColor(Color color) {
        _settings.color = color;
        Show();
    }
    float OutlineWidth() const { return _settings.width; }
    void SetOutlineWidth(float width) {
        _settings.width = width;
        Show();
    }

    void OnEnable() override { Show(); }
    void OnDisable() override { Show(); }

private:
    void Show() {
        auto* const graphic = Object().Find<UIGraphic>();
        if (!graphic) return;
        GraphicEffects effects = graphic->GetEffects();
        // An inactive outline keeps its width but gets alpha 0, so a setter called while disabled
        // stores its value without showing anything.
        effects.outline = WithAlpha(_settings.color, IsActive() ? _settings.color.a : 0);
        effects.outlineWidth = _settings.width;
        graphic->SetEffects(effects);
    }

    Settings _settings;
};
