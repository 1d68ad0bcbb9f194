/*
 * Holds one palette and one shadow colour for the whole process and works out tints from them on
 * request. The setters notify nobody: a sprite tinted earlier keeps its colour until its view asks
 * again, so both have to be set before the views are built.
 */
#include "board-views/ColorUtilities.h"

#include "board-views/themes/Materials.h"
#include "engine/core/ProcessWide.h"

constexpr float ShadowShare = 0.4f;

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

static Color& ActiveShadow() {
    struct Shadow {
        Color color = Materials::Shadow;
    };
    static ProcessWide<Shadow> shadow;
    return shadow->color;
}

void ColorUtilities::SetShadow(Color shadow) {
    ActiveShadow() = shadow;
}

// Takes 0.4 of the active shadow and 0.6 of `deep`.
Color ColorUtilities::ShadowOf(Color deep, float alpha) {
    return WithAlpha(Mix(deep, ActiveShadow(), ShadowShare), alpha);
}
