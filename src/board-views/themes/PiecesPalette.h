#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/draw/Color.h"

#include <map>
#include <memory>

// A colour of glass or of any other material: its face, what lies in its shade, and what catches the light.
struct Tones {
    Color base, deep, light;
};

// How a theme shows the play colours.
struct PiecesPalette {
    std::map<ElementColor, Tones> entries;

    // White when the palette lacks the colour.
    const Tones& GetTones(ElementColor color) const;
    Color GetColor(ElementColor color) const { return GetTones(color).base; }
};

// Cut glass: the default theme's colours. They are told apart by their lightness, too, for those who see few
// colours: change none without measuring again.
std::shared_ptr<const PiecesPalette> VectorCrystalPalette();
// Lacquer, jade and porcelain. What is said above holds here, too.
std::shared_ptr<const PiecesPalette> AsianPalette();
