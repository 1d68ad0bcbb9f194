#pragma once

#include "SharedCode/Configs/ConfigLibrary.h"
#include "SharedCode/Ids.h"

#include <map>
#include <optional>

// All texts of one language.
struct LocalizationLanguage {
    LanguageId languageId;
    std::optional<std::map<TranslationId, std::optional<std::string>>> translations{std::in_place};

    // Null if there is no such text.
    const std::string* Find(const TranslationId& id) const;

    RECORD(LocalizationLanguage, (languageId, 1), (translations, 2))
};

struct GameLocalizations {
    ConfigLibrary<LocalizationLanguage> languages;

    RECORD(GameLocalizations, (languages, "Localizations", InArchive{}))
};
