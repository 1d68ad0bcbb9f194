#pragma once

#include "engine/core/Event.h"
#include "engine/core/TypeName.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "framework/json/Json.h"

#include <functional>
#include <string>

class UIText;

// Summarises a value in one line and expands to its JSON, which a tap copies. Add it to a column.
class ExpandableView final : public Component {
public:
    struct Settings {
        std::string label;
        bool expandable = true;  // by a tap on its label
        float expandedHeight = 600;
        bool isTiny = false;  // hides the summary; shows only the expanded JSON
    };
    explicit ExpandableView(Settings settings);

    Event<bool> OnToggled;

    void SetLabel(std::string label);
    void SetExpandable(bool isExpandable);
    void SetExpandedHeight(float height);
    void SetTiny(bool isTiny);

    template <class T>
    void SetValue(T value);
    bool IsExpanded() const;
    // Same as a tap on the label.
    void Toggle();
    // Works even if `expandable` is false, and doesn't raise OnToggled.
    void SetExpanded(bool isExpanded);

private:
    void Set(std::string summary, std::function<JsonValue()> value);

    Settings _settings;
    Ref<SceneObject> _header, _arrow, _window;
    Ref<UIText> _label, _summary, _contents;
    std::function<JsonValue()> _value;  // converted lazily, when first expanded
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
        if constexpr (requires { typename T::key_type; })
            summary = TypeName<typename T::key_type>();
        else
            summary = TypeName<typename T::value_type>();
        summary += fmt::format(" [{}]", value.size());
    }
    Set(std::move(summary), [value = std::move(value)] { return Json::Write(value); });
}
