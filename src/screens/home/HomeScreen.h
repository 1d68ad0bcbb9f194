#pragma once

#include "ui-framework/navigation/ViewEntry.h"

inline constexpr const char* HomeViewId = "home";

// Its two layouts, and the experiment that selects between them.
inline constexpr const char* HomeLayoutKey = "home_layout";
inline constexpr const char* HomeWithRoad = "saga";
inline constexpr const char* HomeWithOwl = "control";

// The screen between levels.
ViewEntry HomeScreen();
