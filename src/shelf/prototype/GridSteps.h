#pragma once

#include "core-play/model/Cell.h"

#include <algorithm>

// Shared by both rule sets of the prototype.
namespace Brindlemoor::Game {

template <class State>
bool IsOnGrid(Cell cell, const State& state) {
    return cell.x >= 0 && cell.y >= 0 && cell.x < state.Width() && cell.y < state.Height();
}

template <class Piece>
bool Covers(const Piece& piece, Cell cell) {
    return std::ranges::find(piece.footprint, cell - piece.position) != piece.footprint.end();
}

// Moves from `at` towards `target` as far as `canStand` allows: first horizontally, then vertically.
template <class CanStand>
Cell StepTowards(Cell at, Cell target, const CanStand& canStand) {
    for (const int axis : {0, 1}) {
        while (at[axis] != target[axis]) {
            Cell next = at;
            next[axis] += target[axis] > next[axis] ? 1 : -1;
            if (!canStand(next)) break;
            at = next;
        }
    }
    return at;
}

}  // namespace Brindlemoor::Game
