#pragma once

#include "framework/records/EnumNames.h"

#include <algorithm>
#include <cctype>
#include <optional>
#include <string_view>

// The colours of balls, pieces, keys and locks. Their order is part of stored data.
enum class ElementColor { Cyan, Red, Yellow, Purple, Orange, Blue, Pink, DarkGreen, RoyalBlue, LimeGreen };
ENUM_NAMES(ElementColor, Cyan, Red, Yellow, Purple, Orange, Blue, Pink, DarkGreen, RoyalBlue, LimeGreen)

// Ignores case: level sheets write "royalblue".
inline std::optional<ElementColor> FindColor(std::string_view name) {
    const auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    for (const auto& [color, known] : EnumNames<ElementColor>)
        if (std::ranges::equal(name, known, isSame)) return color;
    return std::nullopt;
}
