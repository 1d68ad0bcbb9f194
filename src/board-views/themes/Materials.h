#pragma once

#include "ui-framework/kit/Tones.h"

// The colours of the board and of covers, as opposed to the play colours.
namespace Materials {

inline constexpr Color Floor = Rgb(0xDEE3F3);
inline constexpr Color FloorGap = Rgb(0xC9D0EB);
inline constexpr Color Wall = Kit::PanelWhite;
inline constexpr Color WallSide = Kit::PanelSide;
inline constexpr Color Shadow = Rgb(0x4A55A2);

inline constexpr Tones Ice{Rgb(0xAEE0FF), Rgb(0x4E9FE0), Rgb(0xFFFFFF)};
inline constexpr Tones Stone{Rgb(0x9CA4C2), Rgb(0x5F678C), Rgb(0xD2D8EC)};
inline constexpr Tones Wood{Rgb(0xDB9C60), Rgb(0x8F5529), Rgb(0xF8D09A)};
inline constexpr Tones Mystery{Rgb(0x5560B8), Rgb(0x2E3478), Rgb(0x9AA6F2)};

}  // namespace Materials
