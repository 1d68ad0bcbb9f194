#pragma once

#include "core-play/model/LevelData.h"

#include <map>
#include <string>
#include <string_view>

// Levels in letters, to be read and to be changed in any text editor:
//
//     #   .   .   r*  r*      # wall, . floor; small letters are balls: * with a star, ^ with a hand,
//     .   Y   Y   .   #       b?o a blue one with an orange key
//     >1  .   Y   b?o X/r     capital letters are pieces; X a crate, here over a red ball
//     .   .   .   R   (b)     >1 a box that gives out to the right, +1 a tower, (b) a gate for blue alone
//
//     Y 3 first=2b            what the pieces need: three yellow balls after two blue ones
//     R 2 star vertical       more words: horizontal, ice=2, mystery=2, lock=1o, obstacle, joined=Y
//     X 2                     the blows that open the crate
//     1 r b b                 what the box holds, the next ball first
//
// Colours: cyan, red, yellow, purple, orange, blue, k pink, green (dark), n royal blue, lime. A second yellow
// piece is called Y2. The order of the lines is the order of the pieces.
std::string DrawLevel(const LevelData& level);

// How the pieces are called, by their ids. While a level is played, its drawings keep the first names.
using PieceNames = std::map<int, std::string>;
PieceNames NamePieces(const LevelData& level);
std::string DrawLevel(const LevelData& level, const PieceNames& names);

// Both throw std::invalid_argument where something can't be read.
ElementColor ColorOf(char letter);
LevelData ReadDrawing(std::string_view drawing);
