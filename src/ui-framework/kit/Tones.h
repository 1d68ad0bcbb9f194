#pragma once

#include "engine/draw/Color.h"

namespace Kit {

// The shades of an object in one colour: its face, its side below and the light on its upper edge.
struct Tones {
    Color base, deep, light;
    Color text = White;
};

inline constexpr Color Ink = Rgb(0x3A4189), Quiet = Rgb(0x6F78B5), Warning = Rgb(0xE8304F);
inline constexpr Color PanelWhite = Rgb(0xFCFDFF), PanelSide = Rgb(0xAEB9E4), RowPlate = Rgb(0xE9EDFA);
inline constexpr Color Dim = Rgb(0x2A2F6B);  // overlay that dims everything below a view
inline constexpr float DimOpacity = 0.5f;
inline constexpr Color Porcelain = Rgb(0xF0F2FC), CounterPlate = Rgb(0x8E9AD6, 0.35f);

// For a filling with a count on it: as light as ink needs to be read.
constexpr Tones UnderInk(const Tones& tones) {
    constexpr float Enough = 0.52f;
    const auto lightness = [](Color color) { return 0.21f * color.r + 0.72f * color.g + 0.07f * color.b; };
    const float base = lightness(tones.base);
    if (base >= Enough) return tones;
    const float share = (Enough - base) / (lightness(tones.light) - base);
    return {Mix(tones.base, tones.light, share), tones.deep, tones.light, tones.text};
}

inline constexpr Tones Gold{Rgb(0xFFC634), Rgb(0xCF7A10), Rgb(0xFFF0A8), Rgb(0x6A3300)};
inline constexpr Tones IronBlue{Rgb(0x6F7CD6), Rgb(0x3A4394), Rgb(0xB8C2FA)};
inline constexpr Tones Pearl{Rgb(0xF1F4FF), Rgb(0x9FABDF), Rgb(0xFFFFFF), Ink};
inline constexpr Tones Soft{Rgb(0xE3E9FB), Rgb(0x9FABDF), Rgb(0xFFFFFF), Ink};  // on a white panel
inline constexpr Tones Red{Rgb(0xF0486A), Rgb(0xB01A40), Rgb(0xFFB0BE)};
inline constexpr Tones Green{Rgb(0x67CD5A), Rgb(0x23853E), Rgb(0xCBF9AE)};
inline constexpr Tones Hard{Rgb(0xA836EC), Rgb(0x6414AC), Rgb(0xDFA6FF)};     // levels of difficulty 1
inline constexpr Tones Extreme{Rgb(0xF0345A), Rgb(0x8C0636), Rgb(0xFFA3B0)};  // and above
inline constexpr Tones Off{Rgb(0xD6DCF2), Rgb(0xA9B4DE), Rgb(0xEDF0FB), Rgb(0x8C96C6)};

}  // namespace Kit
