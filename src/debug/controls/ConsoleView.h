#pragma once

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/ITouchTarget.h"

#include <string>
#include <vector>

class UIScroll;

// Shows the log lines with a tag, "[Tag] …"; add it to a column. A tap copies a line, a long press copies
// all, and the line "[Tag] Clear console" clears the view.
class ConsoleView final : public Component, public ITouchTarget {
public:
    struct Settings {
        std::string tag;
        int maxEntries = 200;  // shown lines; a long press copies all
    };
    explicit ConsoleView(Settings settings);

    // Both apply to new lines.
    void SetTag(std::string tag) { _settings.tag = std::move(tag); }
    void SetMaxEntries(int count) { _settings.maxEntries = count; }
    void Clear();
    void CopyToClipboard() const;  // all lines since the last clear

    void OnUpdate() override;
    void OnPress(glm::vec2 position) override;
    void OnClick() override;

private:
    struct Line {
        Log::Level level;
        std::string text;
    };
    void Take(Log::Level level, std::string_view text);
    void ShowNewLines();

    Settings _settings;
    Ref<UIScroll> _scroll;
    Ref<SceneObject> _entries;
    std::vector<Line> _newLines;  // added with the next update
    std::string _log;
    glm::vec2 _pressedPlace{0};
    double _pressedAt = 0;
};
