#pragma once

#include "core-play/model/LevelData.h"

#include <optional>
#include <string>
#include <vector>

// One drag of a piece along a path. At a dispenser it waits until it gets no more balls.
struct Drag {
    enum Effect { MakesRoom, Swallows, Leaves };

    int pieceId = 0;         // PieceModel::Id
    std::vector<Cell> path;  // its position after every step of one cell
    Effect effect = MakesRoom;
};

struct Solution {
    std::vector<Drag> drags;
    // No solution has fewer drags. Always false with dispensers, where one drag can serve several pieces.
    bool isShortest = false;
    int wrongTurns = 0;  // movable pieces that would gain nothing, summed over all drags
};

// The number of states after which a search gives up.
inline constexpr std::size_t MaxStates = 400'000;
// Enough where the solution needn't be the shortest.
inline constexpr std::size_t EnoughStates = 50'000;

// Searches for a short solution. Empty if there is none, or if the search gave up.
std::optional<Solution> Solve(const LevelData& level, std::size_t maxStates = MaxStates);

// Describes how a level plays, in rounds in which every piece leaves that can.
struct Rhythm {
    int rounds = 0;
    int knots = 0;   // rounds in which no piece can leave before another one makes room
    int aside = 0;   // drags of the solution that only make room
    int movers = 0;  // different pieces that make room
    int idlers = 0;  // pieces that neither wait for others nor block them
};

// Empty if the level can't be won within `maxStates`.
std::optional<Rhythm> FeelRhythm(const LevelData& level, std::size_t maxStates = MaxStates);

// The number of pieces that can leave before the level is stuck.
int CountLeaving(const LevelData& level, std::size_t maxStates = MaxStates);

// Plays the drags with the rule model of the game. Returns an error, or an empty text if they win the level.
std::string PlayBack(const LevelData& level, const std::vector<Drag>& drags);

// The number of random drags that win the level: the median of several games, at most `limit`.
int DragsByChance(const LevelData& level, int limit = 999);

// Looks for a way to lose the level: by the first drag, by a booster at the beginning or in mid-game, or by
// random dragging. Returns its description, or an empty text if there is none.
std::string FindWayToLose(const LevelData& level, std::size_t maxStates = MaxStates);
