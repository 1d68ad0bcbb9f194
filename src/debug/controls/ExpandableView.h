#pragma once

#include "engine/core/Event.h"
#include "engine/core/TypeName.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "framework/json/Json.h"

#include <functional>
#include <string>

class UIText;

// Says in one line what a value is, and unfolds to all of it as JSON, which a touch copies. Its object is a
// column.
class ExpandableView final : public Component {
public:
    struct Settings {
        std::string label;
        bool expandable = true;  // by a touch on its label
        float expandedHeight = 600;
        bool isTiny = false;  // only the JSON, once it is expanded
    };
    explicit ExpandableView(Settings settings);

    Event<bool> OnToggled;

    template <class T>
    void SetValue(T value);
    bool IsExpanded() const;
    // What a touch on the label does.
    void Toggle();
    // Asks nobody, and tells nobody.
    void SetExpanded(bool isExpanded);

private:
    void Set(std::string summary, std::function<JsonValue()> value);

    Settings _settings;
    Ref<SceneObject> _arrow, _window;
    Ref<UIText> _summary, _contents;
    std::function<JsonValue()> _value;  // until its text has been made
};

template <class T>
void ExpandableView::SetValue(T value) {
    std::string summary(TypeName<T>());
    if constexpr (requires { value == nullptr; }) {
        if (value == nullptr) return Set("(null)", [] { return JsonValue(); });
    } else if constexpr (
        requires {
            typename T::value_type;
            value.size();
        } &&
        !requires { value.c_str(); }) {
        summary = fmt::format("{} [{}]", TypeName<typename T::value_type>(), value.size());
    }
    Set(std::move(summary), [value = std::move(value)] { return Json::Write(value); });
}
