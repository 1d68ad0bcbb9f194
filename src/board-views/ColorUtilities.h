#pragma once

#include "board-views/themes/PiecesPalette.h"

#include <memory>

// The play colours of the current palette. Without a palette all are white.
namespace ColorUtilities {

void SetPalette(std::shared_ptr<const PiecesPalette> palette);
Color GetElementColor(ElementColor color, float alpha = 1);
const Tones& GetElementTones(ElementColor color);

// The colour that all shadows are mixed with; it depends on the skin of the walls.
void SetShadow(Color shadow);
// The shadow of something with this deep tone.
Color ShadowOf(Color deep, float alpha);

}  // namespace ColorUtilities
