#pragma once

#include "ui-framework/navigation/ViewEntry.h"

// The screen between levels. "saga" shows the road that the player is on, "control" the owl.
ViewEntry HomeScreen();  // "home"
