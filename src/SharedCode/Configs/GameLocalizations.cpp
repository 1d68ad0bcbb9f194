/*
 * Looks up a text by its id, giving null alike for unset translations, an unknown id and an unset
 * text.
 */
#include "SharedCode/Configs/GameLocalizations.h"

const std::string* LocalizationLanguage::Find(const TranslationId& id) const {
    if (!translations) return nullptr;
    const auto found = translations->find(id);
    return found != translations->end() && found->second ? &*found->second : nullptr;
}
