#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class TabView;

// A full-screen debug panel on top of the game. Created lazily and kept for the whole run.
class DebugPanel final : public Component {
public:
    static DebugPanel& Show();
    void Hide();

    TabView& Tabs() const { return *_tabs; }

    DebugPanel();

private:
    Ref<TabView> _tabs;
};

// Opens the panel at start if the game's name contains "liveops".
void AddDebugPanel();
