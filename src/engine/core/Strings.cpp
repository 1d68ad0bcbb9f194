/*
 * Folds case, converts declared names, trims and splits, all without using the locale. InLowerCase
 * changes only ASCII bytes, so UTF-8 text passes through it intact; WithoutCase builds on it and
 * then folds two-byte letters in place, and SnakeCase uses it as its last step. Trimmed and Split
 * copy no text: their views point into the caller's, which must outlive them.
 */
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

namespace {

// Every `step`-th letter of a range has its small letter at this distance.
struct CapitalLetters {
    int first, last, step, distance;
};
// All have two bytes in UTF-8, like their small letters.
constexpr CapitalLetters Capitals[] = {
    {0xC0, 0xD6, 1, 32},   {0xD8, 0xDE, 1, 32},   {0x100, 0x12E, 2, 1},    {0x132, 0x136, 2, 1},
    {0x139, 0x147, 2, 1},  {0x14A, 0x176, 2, 1},  {0x178, 0x178, 1, -121}, {0x179, 0x17D, 2, 1},
    {0x218, 0x21E, 2, 1},  {0x386, 0x386, 1, 38}, {0x388, 0x38A, 1, 37},   {0x38C, 0x38C, 1, 64},
    {0x38E, 0x38F, 1, 63}, {0x391, 0x3AB, 1, 32}, {0x3C2, 0x3C2, 1, 1},    {0x400, 0x40F, 1, 80},
    {0x410, 0x42F, 1, 32}, {0x460, 0x480, 2, 1},  {0x48A, 0x4BE, 2, 1},    {0x4C1, 0x4CD, 2, 1},
    {0x4D0, 0x52E, 2, 1},
};

}  // namespace

// The length in bytes never changes. The final sigma is folded too, so all three forms of that
// letter compare equal.
std::string WithoutCase(std::string_view text) {
    std::string small = InLowerCase(text);
    for (std::size_t i = 0; i + 1 < small.size(); ++i) {
        // Only a lead byte of a two-byte character has the top bits 110; ASCII, continuation bytes
        // and longer characters are skipped.
        if ((small[i] & 0xE0) != 0xC0) continue;
        const int letter = (small[i] & 0x1F) << 6 | (small[i + 1] & 0x3F);
        for (const CapitalLetters& range : Capitals)
            if (letter >= range.first && letter <= range.last && (letter - range.first) % range.step == 0) {
                // Both bytes are rebuilt because the lead byte can change as well: U+0420 (D0 A0)
                // plus 32 is U+0440 (D1 80).
                small[i] = char(0xC0 | (letter + range.distance) >> 6);
                small[i + 1] = char(0x80 | ((letter + range.distance) & 0x3F));
            }
    }
    return small;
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
    // Text of blanks only must end here, since substr throws for a start of npos.
    if (begin == text.npos) return {};
    return text.substr(begin, text.find_last_not_of(Blanks) - begin + 1);
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        const auto end = text.find(separator);
        // Without a further separator, end is npos and this takes the whole rest. "a,,b" gives
        // "a", "" and "b"; an empty text gives one empty part.
        parts.push_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}
