#pragma once

#include <string>

// Takes the last letter from a text in UTF-8. It may have several bytes; all but the first begin with the
// bits 10.
inline void DropLastLetter(std::string& text) {
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}
