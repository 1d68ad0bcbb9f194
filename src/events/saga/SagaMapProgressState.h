#pragma once

#include <optional>

// The level that the saga map knows the player by. It lasts as long as the program runs: the first map of a
// run shows where the player is and moves only after a win.
class SagaMapProgressState {
public:
    // Whether the player has just come from the level before this one.
    bool HasPrevious(int currentLevelNumber) const { return _last && currentLevelNumber - 1 == *_last; }
    void Remember(int levelNumber) { _last = levelNumber; }

private:
    std::optional<int> _last;
};
