#pragma once

#include "engine/core/Event.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Values by the names that a text has for them in braces: "Level {num}".
using TextParameters = std::vector<std::pair<std::string, std::string>>;

struct Language {
    std::string id;    // "en"
    std::string name;  // as those who speak it write it
};

// What the game says, in the player's language. A term is a key of the sheet "Localizations".
class ITexts {
public:
    virtual ~ITexts() = default;

    // A term without a text shows `fallback`, or else itself, and is named once in the log.
    virtual std::string Get(std::string_view term, const TextParameters& parameters = {},
                            std::string_view fallback = {}) const = 0;

    // Empty until the game configuration has been read.
    virtual std::vector<Language> Languages() const = 0;
    virtual std::string ChosenLanguage() const = 0;
    // Lasts beyond this run.
    virtual void ChooseLanguage(const std::string& id) = 0;

    // Other texts count from now on: those of another language, or of a newer configuration.
    Event<> OnChanged;
};

// Puts the values in their places. A name without a value stays as it is.
std::string FillIn(std::string_view text, const TextParameters& parameters);
