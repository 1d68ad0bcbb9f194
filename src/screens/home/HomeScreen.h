#pragma once

#include "ui-framework/navigation/ViewEntry.h"

inline constexpr const char* HomeViewId = "home";

// The screen between levels. "saga" shows the road that the player is on, "control" the owl.
ViewEntry HomeScreen();
