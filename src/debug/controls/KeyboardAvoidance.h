#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

// Moves the contents of its object's scroll view up while the on-screen keyboard is open.
class KeyboardAvoidance final : public Component {
public:
    void OnUpdate() override;

private:
    Ref<SceneObject> _room;  // spacer below the contents while the keyboard is open
};
