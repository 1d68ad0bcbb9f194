/*
 * Holds the two sets of play colours and the lookup in them. Both palettes list the same ten
 * colours; a colour added to only one of them would turn white in the other.
 */
#include "board-views/themes/PiecesPalette.h"

const Tones& PiecesPalette::GetTones(ElementColor color) const {
    // Static because the method returns a reference, which must stay valid after the call.
    static constexpr Tones AllWhite{White, White, White};
    const auto found = entries.find(color);
    return found == entries.end() ? AllWhite : found->second;
}

std::shared_ptr<const PiecesPalette> VectorCrystalPalette() {
    using enum ElementColor;
    return std::make_shared<PiecesPalette>(PiecesPalette{{
        {Cyan, Crystal::Cyan},
        {Red, Crystal::Red},
        {Yellow, Crystal::Yellow},
        {Purple, Crystal::Purple},
        {Orange, Crystal::Orange},
        {Blue, Crystal::Blue},
        {Pink, Crystal::Pink},
        {DarkGreen, Crystal::DarkGreen},
        {RoyalBlue, Crystal::RoyalBlue},
        {LimeGreen, Crystal::LimeGreen},
    }});
}

std::shared_ptr<const PiecesPalette> AsianPalette() {
    using enum ElementColor;
    // Each triple is a middle tone, a darker and a lighter one, in this order. Every call makes a
    // new palette, which its holders share and can't change.
    return std::make_shared<PiecesPalette>(PiecesPalette{{
        {Cyan, {Rgb(0x2BD8DC), Rgb(0x0E7C93), Rgb(0xC6FAF4)}},
        {Red, {Rgb(0xC80B2D), Rgb(0x7A0826), Rgb(0xFA8A84)}},
        {Yellow, {Rgb(0xFFD21A), Rgb(0xC97F0C), Rgb(0xFFF3B0)}},
        {Purple, {Rgb(0xA03DCA), Rgb(0x5C1C8C), Rgb(0xDDB0F2)}},
        {Orange, {Rgb(0xE96B0C), Rgb(0xA33A0A), Rgb(0xFFC892)}},
        {Blue, {Rgb(0x5B9EEB), Rgb(0x245AB0), Rgb(0xC8E2FA)}},
        {Pink, {Rgb(0xF28BAE), Rgb(0xB8406E), Rgb(0xFFD9E2)}},
        {DarkGreen, {Rgb(0x10785F), Rgb(0x06463F), Rgb(0x62CBA6)}},
        {RoyalBlue, {Rgb(0x173A87), Rgb(0x0B1D55), Rgb(0x7C97E6)}},
        {LimeGreen, {Rgb(0x76C463), Rgb(0x2E7D3C), Rgb(0xD2F5B4)}},
    }});
}
