#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/draw/Color.h"

#include <map>
#include <memory>

// The three tones of a material: its face, its shaded parts and its highlights.
struct Tones {
    Color base, deep, light;
};

// A theme's tones for the play colours.
struct PiecesPalette {
    std::map<ElementColor, Tones> entries;

    // White when the palette lacks the colour.
    const Tones& GetTones(ElementColor color) const;
    Color GetColor(ElementColor color) const { return GetTones(color).base; }
};

// The default theme's colours. They also differ in lightness, for colour-blind players: measure the contrasts
// again after a change.
std::shared_ptr<const PiecesPalette> VectorCrystalPalette();
// The colours of the Asian themes, with the same constraint.
std::shared_ptr<const PiecesPalette> AsianPalette();
