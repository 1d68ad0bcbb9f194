#pragma once

#include "ui-framework/navigation/ViewEntry.h"

// All views that navigation can open.
std::vector<ViewEntry> GameViews();
