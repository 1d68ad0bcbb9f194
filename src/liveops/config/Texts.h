#pragma once

#include "engine/core/EventListener.h"
#include "framework/texts/ITexts.h"

#include <set>

class SharedGameConfigProvider;
class VantricClient;
class VantricLocalizationProvider;

// The texts of the game configuration, in the language that the player chose on this device.
class Texts final : public ITexts, public EventListener {
public:
    Texts(VantricClient& client, VantricLocalizationProvider& translations, SharedGameConfigProvider& config);

    std::string Get(std::string_view term, const TextParameters& parameters,
                    std::string_view fallback) const override;
    std::vector<Language> Languages() const override;
    std::string ChosenLanguage() const override;
    void ChooseLanguage(const std::string& id) override;

private:
    VantricClient& _client;
    VantricLocalizationProvider& _translations;
    SharedGameConfigProvider& _config;
    mutable std::set<std::string, std::less<>> _missing;  // already logged
};
