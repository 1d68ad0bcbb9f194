#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class UIText;

// A labelled value that a tap copies. Add it to a column.
class CopyField final : public Component {
public:
    struct Settings {
        std::string label, text = "--";  // "--" stands for no value
    };
    explicit CopyField(Settings settings);

    const std::string& Label() const;
    const std::string& Text() const;
    void SetLabel(std::string label);
    void SetText(std::string text);

private:
    Ref<UIText> _label, _value;
};
