#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"

#include <string>
#include <vector>

class SceneObject;

// A bar with a button for each page, and the chosen page below it, which scrolls.
class TabView final : public Component {
public:
    static TabView& Add(SceneObject& parent, UIRect::Settings place);
    TabView();

    // The page is a column as wide as the view. The first one is chosen.
    SceneObject& AddPage(std::string caption);
    void SwitchTo(int page);
    int Current() const { return _current; }

private:
    struct Page {
        Ref<SceneObject> button, contents;
    };
    void Show(int page, bool isShown);

    Ref<SceneObject> _bar, _column;
    std::vector<Page> _pages;
    int _current = 0;
};
