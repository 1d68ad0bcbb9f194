#pragma once

#include "ui-framework/navigation/ViewEntry.h"

inline constexpr const char* PauseViewId = "pause";
inline constexpr const char* RestartViewId = "restart";
inline constexpr const char* ReviveViewId = "revive";
ViewEntry PausePopup();  // continue, settings, or home after a confirmation
ViewEntry RestartPopup();
ViewEntry RevivePopup();  // time is up; an ad grants more
