#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

// The debug overlay. A floating button or F1 toggles it.
class DebugToolUI final : public Component {
public:
    bool IsOverlayVisible() const;
    void SetVisible(bool isVisible);

    void OnCreate() override;
    void OnUpdate() override;

private:
    void AddPanel();
    void AddPages();
    void AddActivator();

    Ref<SceneObject> _panel;
};

// Drawn on top of everything and kept across scenes.
void AddDebugOverlay();
