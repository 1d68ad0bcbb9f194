#pragma once

#include <optional>

// The level from which the saga map advances the player. Not persistent: in a new session the map doesn't
// move before the first win.
class SagaMapProgressState {
public:
    // Whether the player has just won the level before this one.
    bool HasPrevious(int currentLevelNumber) const { return _last && currentLevelNumber - 1 == *_last; }
    void Remember(int levelNumber) { _last = levelNumber; }

private:
    std::optional<int> _last;
};
