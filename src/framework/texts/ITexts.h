#pragma once

#include "engine/core/Event.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Values for the named placeholders of a text, such as "Level {num}".
using TextParameters = std::vector<std::pair<std::string, std::string>>;

struct Language {
    std::string id;    // "en"
    std::string name;  // in the language itself: "Deutsch"
};

// The game's texts in the player's language. A term is a key of the sheet "Localizations".
class ITexts {
public:
    virtual ~ITexts() = default;

    // A term without a text returns `fallback`, or the term itself if that is empty, and is logged once.
    virtual std::string Get(std::string_view term, const TextParameters& parameters = {},
                            std::string_view fallback = {}) const = 0;

    // Empty until the game configuration has been read.
    virtual std::vector<Language> Languages() const = 0;
    virtual std::string ChosenLanguage() const = 0;
    // The choice persists between runs.
    virtual void ChooseLanguage(const std::string& id) = 0;

    // Raised when the texts change: with the language or with a newer configuration.
    Event<> OnChanged;
};

// Replaces the placeholders by their values. A placeholder without a value stays in the text.
std::string FillIn(std::string_view text, const TextParameters& parameters);
