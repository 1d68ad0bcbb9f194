#pragma once

// The sorting orders of the board's parts, from the lowest up. Each part has room for at least ten layers.
namespace BoardOrder {

inline constexpr int Background = -200;
inline constexpr int Frame = -190;
inline constexpr int Floor = -180;
inline constexpr int Walls = -170;
inline constexpr int Dispensers = -100;
inline constexpr int Balls = -50;
inline constexpr int Pieces = 0;
inline constexpr int HeldPiece = 100;
inline constexpr int SwallowedBall = 200;  // above the piece that takes it
inline constexpr int Effects = 250;

}  // namespace BoardOrder
