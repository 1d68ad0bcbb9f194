#pragma once

#include "core-play/model/LevelData.h"

#include <map>
#include <string>
#include <string_view>

// Levels as text drawings, which can be read and changed in any text editor:
//
//     #   .   .   r*  r*      # wall, . floor; small letters are balls: * with a star, ^ with a hand,
//     .   Y   Y   .   #       b?o a blue one with an orange key
//     >1  .   Y   b?o X/r     capital letters are pieces; X a crate, here over a red ball
//     .   .   .   R   (b)     >1 a box that dispenses to the right, +1 a tower, (b) a gate only for blue
//
//     Y 3 first=2b            what the pieces need: three yellow balls after two blue ones
//     R 2 star vertical       more words: horizontal, ice=2, mystery=2, lock=1o, obstacle, joined=Y
//     X 2                     how many blows open the crate
//     1 r b b                 the balls in the box, the next one first
//
// Colours: c cyan, r red, y yellow, p purple, o orange, b blue, k pink, g dark green, n royal blue, l lime.
// A second yellow piece is called Y2. Pieces keep the order of their lines.
std::string DrawLevel(const LevelData& level);

// The names of pieces by their ids. Drawings of a running game keep the names from its beginning.
using PieceNames = std::map<int, std::string>;
PieceNames NamePieces(const LevelData& level);
std::string DrawLevel(const LevelData& level, const PieceNames& names);

// Both throw std::invalid_argument if the input can't be read.
ElementColor ColorOf(char letter);
LevelData ReadDrawing(std::string_view drawing);
