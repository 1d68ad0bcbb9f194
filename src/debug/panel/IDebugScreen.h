#pragma once

#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

// A tab of the debug panel: a component that builds its contents on its object. A static DebugTab adds it:
//
//     static const DebugTab<NavigationDebugScreen> tab;
class IDebugScreen {
public:
    virtual ~IDebugScreen() = default;
    virtual std::string DisplayName() const = 0;
    virtual SceneObject& Root() const = 0;
};

// Also implemented by tabs with live data.
class IRefreshableDebugScreen {
public:
    virtual ~IRefreshableDebugScreen() = default;
    // Called when the tab appears, then every second.
    virtual void Refresh() = 0;
};

inline std::vector<IDebugScreen& (*)(SceneObject& object)> debugTabs;

template <class Screen>
struct DebugTab {
    DebugTab() {
        debugTabs.push_back([](SceneObject& object) -> IDebugScreen& { return object.Add<Screen>(); });
    }
};
