#pragma once

#include "SharedCode/Configs/Build/Sheet.h"

struct GameLocalizations;

bool IsLocalizationSheet(std::string_view name);

// The texts of all languages, from the sheets "Localizations" and "LocalizationsNotifications". Their first
// column is the text's key, every other one a language.
GameLocalizations BuildLocalizations(const Sheets& sheets, ConfigFindings& findings);
