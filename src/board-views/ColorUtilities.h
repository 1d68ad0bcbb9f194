#pragma once

#include "board-views/themes/PiecesPalette.h"

#include <memory>

// The play colours as the board shows them now. Without a palette all are white.
namespace ColorUtilities {

void SetPalette(std::shared_ptr<const PiecesPalette> palette);
Color GetElementColor(ElementColor color, float alpha = 1);
const Tones& GetElementTones(ElementColor color);

// Shadows take the tone of what the board is made of.
void SetShadow(Color shadow);
// What something with this deep tone throws on the floor.
Color ShadowOf(Color deep, float alpha);

}  // namespace ColorUtilities
