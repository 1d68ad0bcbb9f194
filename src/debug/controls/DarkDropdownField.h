#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>
#include <vector>

class UIText;

// Shows which of several options is chosen; a touch unfolds them all below it. Its object is a column.
class DarkDropdownField final : public Component {
public:
    struct Settings {
        std::string label;
        std::vector<std::string> options;
        int chosen = 0;  // the nearest one there is
    };
    explicit DarkDropdownField(Settings settings);

    // Raised when another one is chosen than before.
    Event<const std::string&> OnChosen;

private:
    void Choose(int option);

    Settings _settings;
    Ref<UIText> _shown;
    Ref<SceneObject> _list;
};
