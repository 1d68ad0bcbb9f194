#pragma once

#include "engine/draw/Color.h"

// The shades of an object in one colour: its face, its side below and the light on its upper edge.
struct Tones {
    Color base, deep, light;
    Color text = White;  // on the face
};

// The play colours of the default theme, which the UI shares. They also differ in lightness, for colour-blind
// players: measure the contrasts again after a change.
namespace Crystal {

inline constexpr Tones Cyan{Rgb(0x14D6EA), Rgb(0x0A7FA8), Rgb(0xBFFAFF)};
inline constexpr Tones Red{Rgb(0xDC1038), Rgb(0x8C0636), Rgb(0xFF8090)};
inline constexpr Tones Yellow{Rgb(0xFFE35A), Rgb(0xDE8B10), Rgb(0xFFFAC4)};
inline constexpr Tones Purple{Rgb(0xA836EC), Rgb(0x6414AC), Rgb(0xDFA6FF)};
inline constexpr Tones Orange{Rgb(0xF0700F), Rgb(0xAE3A08), Rgb(0xFFC98C)};
inline constexpr Tones Blue{Rgb(0x55A8FF), Rgb(0x2360C8), Rgb(0xC4E6FF)};
inline constexpr Tones Pink{Rgb(0xFF84B2), Rgb(0xC43676), Rgb(0xFFD2E4)};
inline constexpr Tones DarkGreen{Rgb(0x0C8068), Rgb(0x044C4A), Rgb(0x58D2AC)};
inline constexpr Tones RoyalBlue{Rgb(0x143DAA), Rgb(0x0A1E68), Rgb(0x7396FF)};
inline constexpr Tones LimeGreen{Rgb(0x67CD5A), Rgb(0x23853E), Rgb(0xCBF9AE)};

}  // namespace Crystal

namespace Kit {

inline constexpr Color Ink = Rgb(0x3A4189), Quiet = Rgb(0x6F78B5), Warning = Rgb(0xE8304F);
inline constexpr Color PanelWhite = Rgb(0xFCFDFF), PanelSide = Rgb(0xAEB9E4), RowPlate = Rgb(0xE9EDFA);
inline constexpr Color Dim = Rgb(0x2A2F6B);  // overlay that dims everything below a view
inline constexpr float DimOpacity = 0.5f;
inline constexpr Color Porcelain = Rgb(0xF0F2FC), CounterPlate = Rgb(0x8E9AD6, 0.35f);

// Lightens a filling until a count in ink is readable on it.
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
inline constexpr Tones Green = Crystal::LimeGreen;
// Levels of difficulty 1, and above.
inline constexpr Tones Hard = Crystal::Purple;
inline constexpr Tones Extreme{Rgb(0xF0345A), Rgb(0x8C0636), Rgb(0xFFA3B0)};
inline constexpr Tones Off{Rgb(0xD6DCF2), Rgb(0xA9B4DE), Rgb(0xEDF0FB), Rgb(0x8C96C6)};

}  // namespace Kit
