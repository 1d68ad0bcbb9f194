#pragma once

#include "framework/time/DateTime.h"

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

// Thrown for a cell with invalid text. Designers read the message.
class CellError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Parsers for cells with a single value. All throw a CellError for invalid text.
namespace Cell {

bool ToBool(std::string_view text);
std::int64_t ToInteger(std::string_view text);
double ToNumber(std::string_view text);
// "5d", "24h", "1h30m", "90s".
TimeSpan ToDuration(std::string_view text);
// ISO 8601, in UTC unless the text has an offset.
DateTime ToMoment(std::string_view text);

}  // namespace Cell

// Reads a cell of several words piece by piece: "Currency coins 50", "UA/Campaign".
class CellText {
public:
    explicit CellText(std::string_view text) : _rest(text) {}

    // Reads letters, digits, "_", "-" and ".". `what` names the expected value in the error message.
    std::string ReadWord(std::string_view what);
    int ReadInteger(std::string_view what);
    void ReadSlash();
    bool AtEnd();
    // Throws a CellError if any text is left.
    void ExpectEnd();

private:
    void SkipSpaces();

    std::string_view _rest;
};
