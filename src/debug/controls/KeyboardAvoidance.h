#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

// Moves the column of the scroll on its object up while a keyboard covers the lower part of the screen.
class KeyboardAvoidance final : public Component {
public:
    void OnUpdate() override;

private:
    Ref<SceneObject> _room;  // below the column, while the keyboard is there
};
