#pragma once

#include "boosters/BoosterType.h"
#include "engine/scene/Ref.h"

class LevelSpawner;
class SceneObject;

// Dims the board for as long as it lives, except for the booster's possible targets.
class BoosterHighlight {
public:
    BoosterHighlight(LevelSpawner& board, BoosterType type);
    ~BoosterHighlight();
    BoosterHighlight(const BoosterHighlight&) = delete;
    BoosterHighlight& operator=(const BoosterHighlight&) = delete;

private:
    Ref<LevelSpawner> _board;
    Ref<SceneObject> _dim;
};
