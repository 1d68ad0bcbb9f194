#pragma once

#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/ViewEntry.h"

inline constexpr const char* SeasonViewId = "season";

ViewEntry SeasonPopup();

// The time left in the season, with a clock icon.
void AddSeasonCountdown(SceneObject& parent, Kit::TextLook look, UIRect::Settings place);
