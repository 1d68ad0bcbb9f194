#pragma once

#include "ui-framework/navigation/ViewEntry.h"

ViewEntry SettingsPopup();  // "settings"
ViewEntry LanguagePopup();  // "language"
