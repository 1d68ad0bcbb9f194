/*
 * Finds texts in the client's active language and fills in their parameters. The choice of
 * language is kept in the device's preferences: the constructor reads it and passes it to the
 * client, and ChooseLanguage() stores a new one before switching. Changes of language reported by
 * the client are passed on through OnChanged().
 */
#include "liveops/config/Texts.h"

#include "SharedCode/Configs/GameLocalizations.h"
#include "SharedCode/Configs/SharedGameConfig.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "liveops/config/SharedGameConfigProvider.h"
#include "liveops/config/VantricLocalizationProvider.h"
#include "outside/liveops/VantricClient.h"

constexpr const char* LanguageKey = "language";

Texts::Texts(VantricClient& client, VantricLocalizationProvider& translations,
             SharedGameConfigProvider& config)
    : _client(client), _translations(translations), _config(config) {
    // Defaults to the device's language until the player chooses one.
    std::string language = Preferences::Get().GetText(LanguageKey);
    // The device's language isn't stored, so it is asked for again at the next start unless the
    // player has chosen one by then.
    if (language.empty()) language = Device::Get().Language();
    if (!language.empty()) _client.SetActiveLanguage(LanguageId(std::move(language)));
    // Listening begins after the language is set, so a change raised by the call above isn't
    // passed on.
    Listen(_client.OnLanguageChanged, [this] { OnChanged(); });
}

std::string Texts::Get(std::string_view term, const TextParameters& parameters,
                       std::string_view fallback) const {
    if (const auto text = _translations.TryGetTranslation(term)) return FillIn(*text, parameters);
    // Without an active language every text is missing, so nothing is logged or remembered.
    // Otherwise emplace() succeeds once per term, which limits it to one warning even if the text
    // is requested every frame.
    if (_client.GetActiveLanguage() && _missing.emplace(term).second)
        Log::Warning("[Texts] There is no text for \"{}\" in \"{}\"", term, ChosenLanguage());
    // Without a fallback the term itself is displayed.
    return FillIn(fallback.empty() ? term : fallback, parameters);
}

std::vector<Language> Texts::Languages() const {
    std::vector<Language> languages;
    // The list is empty until there is a configuration. A language without a display name is shown
    // by its id.
    if (const auto config = _config.GetConfig())
        for (const auto& language : config->languages)
            languages.push_back({language->languageId.ToString(),
                                 language->displayName.value_or(language->languageId.ToString())});
    return languages;
}

std::string Texts::ChosenLanguage() const {
    const LocalizationLanguage* const language = _client.GetActiveLanguage();
    return language ? language->languageId.ToString() : "";
}

void Texts::ChooseLanguage(const std::string& id) {
    Preferences::Get().SetText(LanguageKey, id);
    _client.SetActiveLanguage(LanguageId(id));
}
