#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class UIText;

// A value with its name; a touch copies it. Its object is a column.
class CopyField final : public Component {
public:
    struct Settings {
        std::string label, text = "--";  // which stands for no value
    };
    explicit CopyField(Settings settings);

    void SetText(std::string text);

private:
    Ref<UIText> _value;
};
