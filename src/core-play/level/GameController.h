#pragma once

#include "core-play/level/BoardContext.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <vector>

class DispenserModel;
class GameCamera;
class LevelModel;
class LevelSpawner;
class PieceModel;
class PieceView;

// Runs the level that is being played, from its loading to the win.
class GameController final : public Component {
public:
    struct Settings {
        Ref<LevelSpawner> levelSpawner;
        Ref<GameCamera> gameCamera;
        glm::vec3 origin{0};
        float cellSize = 1;
        bool velmoraStyleScale = true;
    };
    explicit GameController(Settings settings);

    Event<int> OnLevelLoaded;  // its index, from 0
    Event<> OnLevelCompleted;
    Event<PieceView&> OnPieceDragBegan;
    Event<PieceView&> OnPieceDragEnded;

    void LoadLevel(LevelData level);
    void SetAllPieceInput(bool enabled);
    void RaiseLevelCompletedForDebug();
};
