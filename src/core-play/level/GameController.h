#pragma once

#include "core-play/level/BoardContext.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec3.hpp>

#include <memory>
#include <optional>
#include <vector>

class DispenserModel;
class GameCamera;
class ILevelDataDecoder;
class ILevelProgressionService;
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
    explicit GameController(Settings settings) : _settings(std::move(settings)) {}

    Event<int> OnLevelLoaded;  // its CurrentIndex
    Event<> OnLevelCompleted;
    Event<PieceView&> OnPieceDragBegan;
    Event<PieceView&> OnPieceDragEnded;

    int CurrentIndex() const { return DisplayLevelNumber() - 1; }
    int DisplayLevelNumber() const;
    const std::string& CurrentLevelId() const { return _currentLevelData.levelId; }
    // The level that the player has reached, read anew. Nothing when there is none.
    std::optional<LevelData> CurrentLevel();

    // The board stays as it is when there is no level.
    void LoadCurrentLevel();
    void LoadLevel(LevelData level);
    void ResetLevel();
    // Moves the player on to the next level.
    void ForceNext();
    void RaiseLevelCompletedForDebug();

    void SetAllPieceInput(bool enabled);

    void Inject(Resolver& services) override;
    void OnUpdate() override;

private:
    void FollowLevel();
    void HandleBallDispensed(const PieceModel& piece, const std::shared_ptr<DispenserModel>& dispenser,
                             const CatConfig& ball);
    void HandleLevelCompleted();

    Settings _settings;
    ILevelProgressionService* _progression = nullptr;
    ILevelDataDecoder* _levelDataDecoder = nullptr;
    LevelData _currentLevelData;
    std::shared_ptr<LevelModel> _currentLevelModel;  // none after a win
    std::vector<Subscription> _levelSubscriptions;
};
