#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class TabView;

// A full-screen debug panel on top of the game. Created lazily and kept for the whole run.
class DebugScreenController final : public Component {
public:
    static DebugScreenController& Show();
    void Hide();

    TabView& Tabs() const { return *_tabs; }

    DebugScreenController();

private:
    Ref<TabView> _tabs;
};

// Opens the panel at start if the game's name contains "liveops".
void AddDebugPanel();
