#pragma once

#include "engine/scene/Component.h"

// Fades its object with all below it, and says what touches do there. Groups within groups multiply.
class OpacityGroup final : public Component {
public:
    struct Settings {
        float opacity = 1;
        bool isInteractable = true;  // buttons react
        bool blocksTouches = true;   // touches don't go through to what lies below
        bool fadesAlone = false;     // its opacity counts alone, whatever groups lie above
    };
    explicit OpacityGroup(Settings settings) : _settings(settings) {}

    float Opacity() const { return _settings.opacity; }
    void SetOpacity(float opacity) { _settings.opacity = opacity; }
    bool IsInteractable() const { return _settings.isInteractable; }
    void SetInteractable(bool isInteractable) { _settings.isInteractable = isInteractable; }
    bool BlocksTouches() const { return _settings.blocksTouches; }
    void SetBlocksTouches(bool blocks) { _settings.blocksTouches = blocks; }
    bool FadesAlone() const { return _settings.fadesAlone; }

    void CopyLook(SceneObject& copy) const override;

private:
    Settings _settings;
};
