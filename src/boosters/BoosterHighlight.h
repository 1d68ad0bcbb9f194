#pragma once

#include "boosters/BoosterType.h"
#include "engine/scene/Ref.h"

class LevelSpawner;
class SceneObject;

// While it lives, the board is dim, and only what the booster can be aimed at stays bright.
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
