#pragma once

#include "ui-framework/navigation/ViewEntry.h"

inline constexpr const char* PauseViewId = "pause";
inline constexpr const char* RestartViewId = "restart";
inline constexpr const char* ReviveViewId = "revive";
ViewEntry PausePopup();  // go on, settings, or home after a question
ViewEntry RestartPopup();
ViewEntry RevivePopup();  // the time is up; an ad gives more of it
