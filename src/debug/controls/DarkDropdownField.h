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

    // The index and text of the option. Raised only when the selection changes.
    Event<int, const std::string&> OnChosen;

    void SetLabel(std::string label);
    void SetOptions(std::vector<std::string> options);
    void SetValue(int option);

private:
    int Clamped(int option) const;

    std::vector<std::string> _options;
    int _chosen;
    Ref<UIText> _label, _shown;
    Ref<SceneObject> _card, _list;  // the list is inside the card
};
