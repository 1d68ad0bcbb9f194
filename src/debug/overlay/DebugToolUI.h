#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

// The developers' tools over the game: a floating button or F1 opens and closes them.
class DebugToolUI final : public Component {
public:
    bool IsVisible() const;
    void SetVisible(bool isVisible);

    void OnCreate() override;
    void OnUpdate() override;

private:
    void AddPanel();
    void AddPages();
    void AddActivator();

    Ref<SceneObject> _panel;
};

// Lies over everything and outlives scenes.
void AddDebugOverlay();
