/*
 * View ids and entries of the settings and language popups.
 */
#pragma once

#include "ui-framework/navigation/ViewEntry.h"

inline constexpr const char* SettingsViewId = "settings";
inline constexpr const char* LanguageViewId = "language";
ViewEntry SettingsPopup();
ViewEntry LanguagePopup();
