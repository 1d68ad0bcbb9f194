#pragma once

#include "core-play/model/LevelData.h"

#include <optional>
#include <string>
#include <vector>

// One touch: a piece is taken, led along a path and let go. Where a dispenser serves it, it waits until
// nothing more comes.
struct Drag {
    enum Effect { MakesRoom, Swallows, Leaves };

    int pieceId = 0;         // PieceModel::Id
    std::vector<Cell> path;  // its position after every step of one cell
    Effect effect = MakesRoom;
};

struct Solution {
    std::vector<Drag> drags;
    bool isShortest = false;  // nobody can do it in fewer drags
    int wrongTurns = 0;       // on the way, pieces that could be dragged but would get nothing for it
};

// How many states of the board a search looks at before it gives up.
inline constexpr std::size_t MostStates = 400'000;
// Where it doesn't have to be the shortest way, these do.
inline constexpr std::size_t EnoughStates = 50'000;

// Looks for the shortest way to win. Nothing when there is none, or when the search has given up.
std::optional<Solution> Solve(const LevelData& level, std::size_t mostStates = MostStates);

// How winning a level feels. In rounds, everybody who can leave does.
struct Rhythm {
    int rounds = 0;
    int knots = 0;   // rounds in which somebody has to be moved aside before anybody can leave
    int aside = 0;   // drags of the shortest way that only make room
    int movers = 0;  // different pieces that make room
    int idlers = 0;  // pieces that wait for nobody and for whom nobody waits
};

// Nothing for a level that `mostStates` don't suffice to win.
std::optional<Rhythm> FeelRhythm(const LevelData& level, std::size_t mostStates = MostStates);

// How many pieces can leave before nobody can any more.
int CountLeaving(const LevelData& level, std::size_t mostStates = MostStates);

// Plays the drags by the rules of the game. Empty when they win the level, otherwise what went wrong.
std::string PlayBack(const LevelData& level, const std::vector<Drag>& drags);

// How many drags somebody needs who takes any piece and leads it to all it can get, or else anywhere. The
// median of some plays; `limit` when it took longer.
int DragsByChance(const LevelData& level, int limit = 999);

// How somebody can get where nobody wins any more: by his first drag, by one booster at the beginning or in
// the middle, or by some play without a thought. Empty when he can't. Only pieces that compete for balls,
// crates and gates can do that to him.
std::string FindWayToLose(const LevelData& level, std::size_t mostStates = MostStates);
