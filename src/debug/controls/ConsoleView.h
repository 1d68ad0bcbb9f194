#pragma once

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/ITouchTarget.h"

#include <string>
#include <vector>

class UIScroll;

// The lines of the log that carry a tag: "[Tag] …". A touch copies the line under it, a long one copies all;
// the line "[Tag] Clear console" clears it. Its object is a column.
class ConsoleView final : public Component, public ITouchTarget {
public:
    struct Settings {
        std::string tag;
        int maxEntries = 200;  // that are shown; all are copied
    };
    explicit ConsoleView(Settings settings);

    void Clear();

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
    std::vector<Line> _newLines;  // shown from the next frame on
    std::string _log;
    glm::vec2 _pressedPlace{0};
    double _pressedAt = 0;
};
