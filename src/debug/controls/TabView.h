#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"

#include <string>
#include <vector>

class SceneObject;

// A tab bar with the selected page below it. Both scroll.
class TabView final : public Component {
public:
    struct Settings {
        float roomRight = 0;  // beside the tab bar, for a button
    };
    static TabView& Add(SceneObject& parent, UIRect::Settings place, float roomRight = 0);
    explicit TabView(Settings settings);

    // Returns the page, a column as wide as the view. The first page is selected initially.
    SceneObject& AddPage(std::string caption);
    void SetCaption(int page, std::string caption);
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
