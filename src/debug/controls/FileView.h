#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class UIText;

// What one of the player's files holds, read whenever the view is shown; a touch copies it. Its object is a
// column.
class FileView final : public Component {
public:
    struct Settings {
        std::string file;  // below the folder of the player's data; without an ending it is JSON
        std::string emptyText = "(empty)";
    };
    explicit FileView(Settings settings);

    void Refresh();

    void OnEnable() override { Refresh(); }

private:
    Settings _settings;
    Ref<UIText> _contents;
};
