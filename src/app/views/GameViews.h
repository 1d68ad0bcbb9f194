#pragma once

#include "ui-framework/navigation/ViewEntry.h"

// Everything that navigation can open in the game, room by room.
std::vector<ViewEntry> GameViews();
