#pragma once

#include "ui-framework/navigation/ViewEntry.h"

ViewEntry PausePopup();    // "pause": go on, settings, or home after a question
ViewEntry RestartPopup();  // "restart"
ViewEntry RevivePopup();   // "revive": the time is up; an ad gives more of it
