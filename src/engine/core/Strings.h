#pragma once

#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Removes the last UTF-8 character. Its continuation bytes begin with the bits 10.
inline void DropLastLetter(std::string& text) {
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

// Converts ASCII letters only.
std::string InLowerCase(std::string_view text);

// Makes texts comparable regardless of case, for Latin, Greek and Cyrillic letters.
std::string WithoutCase(std::string_view text);

// Converts DarkGreen to dark_green.
std::string SnakeCase(std::string_view declaredName);

// Removes leading and trailing white space.
std::string_view Trimmed(std::string_view text);

// Keeps empty parts, so there is always one more part than separators.
std::vector<std::string_view> Split(std::string_view text, char separator);

// Parses the whole text as a number. Integers may have another base: TryParse<int>("ff", 16).
template <class Number>
std::optional<Number> TryParse(std::string_view text, auto... base) {
    Number number{};
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number, base...);
    if (error != std::errc() || stop != end) return std::nullopt;
    return number;
}
