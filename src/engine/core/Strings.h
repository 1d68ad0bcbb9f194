#pragma once

#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Takes the last letter from a text in UTF-8. It may have several bytes; all but the first begin with the
// bits 10.
inline void DropLastLetter(std::string& text) {
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

// Leaves all letters but A to Z as they are.
std::string InLowerCase(std::string_view text);

// "dark_green" for a name that code declares as DarkGreen.
std::string SnakeCase(std::string_view declaredName);

// The part without the blanks and line ends around it.
std::string_view Trimmed(std::string_view text);

// One part more than there are separators.
std::vector<std::string_view> Split(std::string_view text, char separator);

// The number that the whole text is. Whole ones may have another base: TryParse<int>("ff", 16).
template <class Number>
std::optional<Number> TryParse(std::string_view text, auto... base) {
    Number number{};
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number, base...);
    if (error != std::errc() || stop != end) return std::nullopt;
    return number;
}
