#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class UIText;

// Shows the contents of a data file, read whenever the view is shown; a tap copies them. Add it to a column.
class FileView final : public Component {
public:
    struct Settings {
        std::string file;  // relative to the data folder; ".json" is added if there is no extension
        std::string emptyText = "(empty)";
    };
    explicit FileView(Settings settings);

    // Both are shown by the next Refresh().
    void SetFile(std::string file) { _settings.file = std::move(file); }
    void SetEmptyText(std::string text) { _settings.emptyText = std::move(text); }
    void Refresh();

    void OnEnable() override { Refresh(); }

private:
    Settings _settings;
    Ref<UIText> _contents;
};
