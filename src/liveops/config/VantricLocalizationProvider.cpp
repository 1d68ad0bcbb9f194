/*
 * Looks up a text in the client's active language, and returns nothing if no language is active or
 * it lacks the text.
 */
#include "liveops/config/VantricLocalizationProvider.h"

#include "SharedCode/Configs/GameLocalizations.h"
#include "outside/liveops/VantricClient.h"

std::optional<std::string> VantricLocalizationProvider::TryGetTranslation(std::string_view id) const {
    const LocalizationLanguage* language = _client.GetActiveLanguage();
    const std::string* text = language ? language->Find(TranslationId(id)) : nullptr;
    if (!text) return std::nullopt;
    // Returns a copy, so callers don't hold a pointer into the language's data.
    return *text;
}
