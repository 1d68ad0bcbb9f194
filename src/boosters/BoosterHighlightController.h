#pragma once

#include "boosters/BoosterType.h"
#include "engine/scene/Ref.h"

class LevelSpawner;
class SceneObject;

// Dims the board for as long as it lives, except for the pieces or balls that its booster is aimed at.
class BoosterHighlightController {
public:
    BoosterHighlightController(LevelSpawner& board, BoosterType type);
    ~BoosterHighlightController();
    BoosterHighlightController(const BoosterHighlightController&) = delete;
    BoosterHighlightController& operator=(const BoosterHighlightController&) = delete;

private:
    Ref<LevelSpawner> _board;
    Ref<SceneObject> _dim;
};
