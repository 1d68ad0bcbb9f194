#include "engine/core/Strings.h"

#include <algorithm>

static bool IsCapital(char letter) {
    return letter >= 'A' && letter <= 'Z';
}

std::string InLowerCase(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(),
                           [](char letter) { return IsCapital(letter) ? char(letter - 'A' + 'a') : letter; });
    return lower;
}

std::string SnakeCase(std::string_view declaredName) {
    std::string snake;
    for (std::size_t i = 0; i < declaredName.size(); ++i) {
        const char letter = declaredName[i];
        if (IsCapital(letter) && i > 0 && declaredName[i - 1] != '_') {
            // In a run of capitals ("UIAnimBase") the last one begins the next word.
            const bool endsRun =
                i + 1 < declaredName.size() && !IsCapital(declaredName[i + 1]) && declaredName[i + 1] != '_';
            if (!IsCapital(declaredName[i - 1]) || endsRun) snake += '_';
        }
        snake += letter;
    }
    return InLowerCase(snake);
}

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n\v\f";
    const auto begin = text.find_first_not_of(Blanks);
    if (begin == text.npos) return {};
    return text.substr(begin, text.find_last_not_of(Blanks) - begin + 1);
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        const auto end = text.find(separator);
        parts.push_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}
