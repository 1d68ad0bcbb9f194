/*
 * Fills placeholders from left to right; inserted values aren't scanned again, so braces in a
 * value stay as they are.
 */
#include "framework/texts/ITexts.h"

#include <algorithm>

std::string FillIn(std::string_view text, const TextParameters& parameters) {
    std::string filled;
    while (true) {
        // Without a '{', the second search starts at npos and fails too, so one test covers both.
        const std::size_t open = text.find('{'), close = text.find('}', open);
        if (close == text.npos) return filled.append(text);
        const std::string_view name = text.substr(open + 1, close - open - 1);
        const auto found = std::ranges::find(parameters, name, &TextParameters::value_type::first);
        filled.append(text.substr(0, open));
        filled.append(found != parameters.end() ? found->second : text.substr(open, close + 1 - open));
        text.remove_prefix(close + 1);
    }
}
