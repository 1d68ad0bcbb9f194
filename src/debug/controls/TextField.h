#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class UIRect;
class UIText;

// A text input with an "Apply" button; add it to a column. A tap gives it the focus until there is a tap
// elsewhere.
class TextField final : public Component {
public:
    struct Settings {
        std::string label, text;
    };
    explicit TextField(Settings settings);

    Event<const std::string&> OnApplied;

    void SetLabel(std::string label);
    void SetInput(std::string text);
    // Reports this text as if it had been typed and applied.
    void ApplyValueChanged(const std::string& text) { OnApplied(text); }

    void OnUpdate() override;
    void OnDisable() override { SetTyping(false); }

private:
    void Take(std::string_view typed);
    void SetTyping(bool isTyping);
    void Show();

    std::string _text;
    bool _isTyping = false;
    Ref<UIRect> _box;
    Ref<UIText> _label, _shown;
};
