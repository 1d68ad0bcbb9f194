#pragma once

#include "board-views/themes/PiecesPalette.h"

#include <memory>

// The play colours as the board shows them now. Without a palette all are white.
namespace ColorUtilities {

void SetPalette(std::shared_ptr<const PiecesPalette> palette);
Color GetElementColor(ElementColor color, float alpha = 1);
const Tones& GetElementTones(ElementColor color);

}  // namespace ColorUtilities
