#pragma once

#include "framework/time/DateTime.h"

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

// What designers write into a cell makes no sense; the text says why.
class CellError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A cell that holds one value. Each throws a CellError for any other text.
namespace Cell {

bool ToBool(std::string_view text);
std::int64_t ToInteger(std::string_view text);
double ToNumber(std::string_view text);
// "5d", "24h", "1h30m", "90s".
TimeSpan ToDuration(std::string_view text);
// ISO 8601, universal time unless it says otherwise.
DateTime ToMoment(std::string_view text);

}  // namespace Cell

// Reads a cell of several words piece by piece: "Currency coins 50", "UA/Campaign".
class CellText {
public:
    explicit CellText(std::string_view text) : _rest(text) {}

    // Letters, digits and "_", "-", "."; `what` says in the error what was looked for.
    std::string ReadWord(std::string_view what);
    int ReadInteger(std::string_view what);
    void ReadSlash();
    bool AtEnd();
    // Text that nobody reads is a mistake.
    void ExpectEnd();

private:
    void SkipSpaces();

    std::string_view _rest;
};
