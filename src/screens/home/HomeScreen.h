#pragma once

#include "engine/core/Task.h"
#include "ui-framework/navigation/ViewEntry.h"

inline constexpr const char* HomeViewId = "home";

// Its two layouts, and the experiment that selects between them.
inline constexpr const char* HomeLayoutKey = "home_layout";
inline constexpr const char* HomeWithRoad = "saga";
inline constexpr const char* HomeWithOwl = "control";

// The screen between levels.
ViewEntry HomeScreen();

// A service for steps of the home screen that open a popup by themselves.
class IHomeEntrance {
public:
    virtual ~IHomeEntrance() = default;
    // Lets the player see home before the popup. Touches are blocked meanwhile, as the popup would cover
    // whatever they open.
    virtual Task<> WaitUntilSeen(CancellationToken token) = 0;
};
