#pragma once

#include "core-play/model/ElementColor.h"
#include "ui-framework/kit/Tones.h"

#include <map>
#include <memory>

// A theme's tones for the play colours.
struct PiecesPalette {
    std::map<ElementColor, Tones> entries;

    // White when the palette lacks the colour.
    const Tones& GetTones(ElementColor color) const;
    Color GetColor(ElementColor color) const { return GetTones(color).base; }
};

// The default theme's colours.
std::shared_ptr<const PiecesPalette> VectorCrystalPalette();
// The colours of the Asian themes. They must be as easy to tell apart as the default theme's.
std::shared_ptr<const PiecesPalette> AsianPalette();
