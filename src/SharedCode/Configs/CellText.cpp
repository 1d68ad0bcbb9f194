/*
 * Converts the text of cells to values and throws a CellError that quotes the text when it doesn't
 * fit. The Cell functions take a whole cell as one value. CellText instead consumes its text from
 * the front, word by word, for cells with several parts; its callers finish with ExpectEnd if
 * nothing may follow.
 */
#include "SharedCode/Configs/CellText.h"

#include "engine/core/Strings.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

// Unlike std::isdigit, this doesn't depend on the locale and is defined for negative char values.
bool IsDigit(char character) {
    return character >= '0' && character <= '9';
}

// A slash is no word character, so it ends a word and is left for ReadSlash. The minus lets a
// negative number be read as one word.
bool IsWordCharacter(char character) {
    return IsDigit(character) || (character >= 'a' && character <= 'z') ||
           (character >= 'A' && character <= 'Z') || character == '_' || character == '-' || character == '.';
}

// `wanted` completes the message, as in "'abc' is not a whole number".
template <class Number>
Number ParseWhole(std::string_view text, std::string_view wanted) {
    const auto number = TryParse<Number>(text);
    if (!number) throw CellError(fmt::format("'{}' is not {}", text, wanted));
    return *number;
}

}  // namespace

bool Cell::ToBool(std::string_view text) {
    // Spreadsheets export TRUE and FALSE in capitals.
    const std::string lower = InLowerCase(text);
    if (lower == "true") return true;
    if (lower == "false") return false;
    throw CellError(fmt::format("'{}' is not true or false", text));
}

std::int64_t Cell::ToInteger(std::string_view text) {
    return ParseWhole<std::int64_t>(text, "a whole number");
}

double Cell::ToNumber(std::string_view text) {
    const auto number = ParseWhole<double>(text, "a number");
    // Infinity and NaN are values of double, but not usable as a number in a sheet.
    if (!std::isfinite(number)) throw CellError(fmt::format("'{}' is not a number", text));
    return number;
}

// Adds up pairs of an amount and a unit: "1h30m" gives 3600 + 30 * 60 = 5400 seconds.
TimeSpan Cell::ToDuration(std::string_view text) {
    struct Unit {
        char letter;
        std::int64_t seconds;
    };
    // Ordered from the largest unit down. The search starts behind the last unit used, so each can
    // appear once at most and "30m1h" is refused.
    constexpr Unit units[] = {{'d', 86400}, {'h', 3600}, {'m', 60}, {'s', 1}};
    constexpr std::int64_t most = 1'000'000'000;  // per unit, to keep the sum from overflowing

    // Made before the loop, which eats up `text`, so that the message can quote the whole cell.
    const CellError error(fmt::format("'{}' is not a duration such as 5d, 24h, 1h30m or 90s", text));
    std::int64_t seconds = 0;
    const Unit* next = std::begin(units);
    if (text.empty()) throw error;
    while (!text.empty()) {
        std::int64_t amount = 0;
        const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), amount);
        text.remove_prefix(end - text.data());
        // from_chars accepts a minus, hence the check for negative amounts. An empty rest means
        // that the unit is missing, and has to be caught before text.front() below.
        if (failure != std::errc() || text.empty() || amount < 0 || amount > most) throw error;
        const Unit* unit =
            std::find_if(next, std::end(units), [&](const Unit& u) { return u.letter == text.front(); });
        if (unit == std::end(units)) throw error;
        seconds += amount * unit->seconds;
        next = unit + 1;
        text.remove_prefix(1);
    }
    // A longer span would overflow when added to a date.
    if (seconds > DateTime::Of(9999, 12, 31).Ticks() / DateTime::TicksPerSecond) throw error;
    return std::chrono::seconds(seconds);
}

DateTime Cell::ToMoment(std::string_view text) {
    const auto moment = DateTime::Parse(text);
    if (!moment) throw CellError(fmt::format("'{}' is not a date such as 2024-05-01T10:30:00Z", text));
    return *moment;
}

// Skips leading spaces and returns a copy of the word, leaving whatever follows it in _rest. An
// error tells an absent word from a character that can't start one.
std::string CellText::ReadWord(std::string_view what) {
    SkipSpaces();
    const auto end = std::ranges::find_if_not(_rest, IsWordCharacter);
    const std::string word(_rest.begin(), end);
    if (word.empty())
        throw CellError(_rest.empty() ? fmt::format("{} is missing", what)
                                      : fmt::format("found '{}' instead of {}", _rest, what));
    _rest.remove_prefix(word.size());
    return word;
}

int CellText::ReadInteger(std::string_view what) {
    // Takes the whole word first, so "1.5" is refused instead of being read as 1 with ".5" left
    // over.
    const std::string word = ReadWord(what);
    return ParseWhole<int>(word, "a whole number");
}

void CellText::ReadSlash() {
    SkipSpaces();
    if (!_rest.starts_with('/')) throw CellError(fmt::format("'/' is missing before '{}'", _rest));
    _rest.remove_prefix(1);
}

// Not const, since it drops spaces: those at the end of a cell don't count as content.
bool CellText::AtEnd() {
    SkipSpaces();
    return _rest.empty();
}

// Without this last call, "Gold x" would pass as the id Gold.
void CellText::ExpectEnd() {
    if (!AtEnd()) throw CellError(fmt::format("unexpected '{}' at the end", _rest));
}

void CellText::SkipSpaces() {
    while (_rest.starts_with(' ')) _rest.remove_prefix(1);
}
