#include "board-views/ColorUtilities.h"

#include "engine/core/ProcessWide.h"

static std::shared_ptr<const PiecesPalette>& ActivePalette() {
    static ProcessWide<std::shared_ptr<const PiecesPalette>> palette;
    return *palette;
}

void ColorUtilities::SetPalette(std::shared_ptr<const PiecesPalette> palette) {
    ActivePalette() = std::move(palette);
}

const Tones& ColorUtilities::GetElementTones(ElementColor color) {
    static const PiecesPalette empty;
    return (ActivePalette() ? *ActivePalette() : empty).GetTones(color);
}

Color ColorUtilities::GetElementColor(ElementColor color, float alpha) {
    return WithAlpha(GetElementTones(color).base, alpha);
}
