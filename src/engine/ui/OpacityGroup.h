#pragma once

#include "engine/scene/Component.h"

// Controls opacity and touches of its object and all below it. The opacities of nested groups multiply.
class OpacityGroup final : public Component {
public:
    struct Settings {
        float opacity = 1;
        bool isInteractable = true;  // touch targets react
        bool blocksTouches = true;   // touches don't reach graphics underneath
        bool fadesAlone = false;     // ignores the opacity of the groups above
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
