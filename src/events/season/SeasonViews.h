#pragma once

#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/ViewEntry.h"

inline constexpr const char* SeasonViewId = "season";

// Shows the season and what its tokens open.
ViewEntry SeasonPopup();

// How long the season still goes on, with a little clock before it.
void AddSeasonCountdown(SceneObject& parent, Kit::TextLook look, UIRect::Settings place);
