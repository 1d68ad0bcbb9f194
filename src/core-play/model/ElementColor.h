#pragma once

#include "framework/records/EnumNames.h"

// The colours of balls, pieces, keys and locks. Their order is part of stored data.
enum class ElementColor { Cyan, Red, Yellow, Purple, Orange, Blue, Pink, DarkGreen, RoyalBlue, LimeGreen };
ENUM_NAMES(ElementColor, Cyan, Red, Yellow, Purple, Orange, Blue, Pink, DarkGreen, RoyalBlue, LimeGreen)
