#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>
#include <vector>

class UIText;

// Shows the selected option; a tap unfolds all options below it. Add it to a column.
class DarkDropdownField final : public Component {
public:
    struct Settings {
        std::string label;
        std::vector<std::string> options;
        int chosen = 0;  // clamped to the options
    };
    explicit DarkDropdownField(Settings settings);

    // Raised only when the selection changes.
    Event<const std::string&> OnChosen;

private:
    void Choose(int option);

    Settings _settings;
    Ref<UIText> _shown;
    Ref<SceneObject> _list;
};
