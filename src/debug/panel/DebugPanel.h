#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class TabView;

// A screen for those who build the game, over everything that players see. It is built when it is first
// shown, and stays for the whole run.
class DebugPanel final : public Component {
public:
    static DebugPanel& Show();
    void Hide();

    TabView& Tabs() const { return *_tabs; }

    DebugPanel();

private:
    Ref<TabView> _tabs;
};

// A build whose name says that it is for live-ops begins with the panel.
void AddDebugPanel();
