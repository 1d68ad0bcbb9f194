#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

// The debug overlay. A floating button opens it, F1 toggles it.
class DebugToolUI final : public Component {
public:
    bool IsOverlayVisible() const;
    // `affectActivator` also hides the floating button while the overlay is visible.
    void SetOverlayVisible(bool isVisible, bool affectActivator = false);
    // Builds the tools anew, with the pages that were added meanwhile.
    void BuildUI();

    void OnCreate() override;
    void OnUpdate() override;

private:
    void AddPanel();
    void AddActivator();

    Ref<SceneObject> _panel, _tabs, _activator;
};

// Drawn on top of everything and kept across scenes.
void AddDebugOverlay();
